#pragma once

#include <cstdint>

#include "Zevrin.CoreModule/DataCore/DataObject.h"
#include "Zevrin.CoreModule/DataCore/Reflect.h"

namespace tyrsk {

/// A class that __ClassList registers. REGISTER_CLASS creates the entry during static initialisation.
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
