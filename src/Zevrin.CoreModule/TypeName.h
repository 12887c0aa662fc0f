#pragma once

#include <string>
#include <typeinfo>

namespace zevrin {

/// The name of a type with its namespaces, such as "zevrin::Packet", for log messages.
std::string FullTypeName(const std::type_info& type);

/// The name of a type without its namespaces, such as "Packet".
std::string ShortTypeName(const std::type_info& type);
std::string WithoutNamespaces(const std::string& name);

}  // namespace zevrin
