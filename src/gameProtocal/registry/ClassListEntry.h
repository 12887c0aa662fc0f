#pragma once

#include <cstdint>

#include "Zevrin.CoreModule/DataCore/DataObject.h"
#include "Zevrin.CoreModule/DataCore/Reflect.h"

namespace tyrsk {

/// One class that __ClassList registers. Made by REGISTER_CLASS, during static initialisation.
struct ClassListEntry {
    ClassListEntry(const zevrin::TypeInfo& (*type)(), int32_t code);

    const zevrin::TypeInfo& (*type)();
    int32_t code;
};

template <class T>
const ClassListEntry kClassListEntry(&zevrin::TypeOf<T>, zevrin::TypeCodeOf<T>);

}  // namespace tyrsk

/// At global scope: gives a message or record its codec and lists it in __ClassList. REFLECT alone gives the codec.
#define REGISTER_CLASS(Type) \
    REFLECT(Type);           \
    template const ::tyrsk::ClassListEntry tyrsk::kClassListEntry<Type>
