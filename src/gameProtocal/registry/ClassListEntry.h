#pragma once

#include <cstdint>

#include "Zevrin.CoreModule/DataCore/DataObject.h"
#include "Zevrin.CoreModule/DataCore/Reflect.h"

namespace tyrsk {

/// A class that can be sent. REGISTER_CLASS creates the entry. At start-up, __ClassList adds it to the TypeCodeTable.
struct ClassListEntry {
    ClassListEntry(const zevrin::TypeInfo& (*type)(), int32_t code);

    const zevrin::TypeInfo& (*type)();
    int32_t code;
};

template <class T>
const ClassListEntry kClassListEntry(&zevrin::TypeOf<T>, zevrin::TypeCodeOf<T>);

}  // namespace tyrsk

/// Use this at global scope. It makes a message or record encodable and adds it to __ClassList. REFLECT does only the
/// first.
#define REGISTER_CLASS(Type) \
    REFLECT(Type);           \
    template const ::tyrsk::ClassListEntry tyrsk::kClassListEntry<Type>
