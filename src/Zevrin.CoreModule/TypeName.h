#pragma once

#include <string>
#include <typeinfo>

namespace zevrin {

/// A type's name for log lines, with its namespaces: "zevrin::Packet".
std::string FullTypeName(const std::type_info& type);

/// The same without the namespaces: "Packet".
std::string ShortTypeName(const std::type_info& type);
std::string WithoutNamespaces(const std::string& name);

}  // namespace zevrin
