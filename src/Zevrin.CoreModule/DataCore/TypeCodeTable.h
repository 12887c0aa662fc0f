#pragma once

#include <cstdint>
#include <shared_mutex>
#include <string>
#include <unordered_map>
#include <vector>

#include "Zevrin.CoreModule/DataCore/DataObject.h"

namespace zevrin {

/// Maps message classes to their type codes and back. Code 0 means "no code". Thread-safe.
class TypeCodeTable {
public:
    /// The table of the process. It exists longer than every runtime, because socket threads read it.
    static TypeCodeTable& Current();

    /// Registers a class. If the class or the code is already registered, logs an error and changes nothing.
    void AddType(const TypeInfo& type, int32_t code);
    template <DataObject T>
    void AddType(int32_t code) {
        AddType(TypeOf<T>(), code);
    }

    int32_t TryGetCode(const TypeInfo& type) const;
    template <DataObject T>
    int32_t TryGetCode() const {
        return TryGetCode(TypeOf<T>());
    }
    const TypeInfo* TryGetType(int32_t code) const;

    /// All registered types, in the order of registration.
    std::vector<const TypeInfo*> Types() const;

    std::string ToFormatString(std::string_view nlIndent = {}) const;

private:
    std::unordered_map<const TypeInfo*, int32_t> typeCodeDic;
    std::unordered_map<int32_t, const TypeInfo*> codeTypeDic;
    std::vector<const TypeInfo*> types;
    mutable std::shared_mutex lockObject;
};

}  // namespace zevrin
