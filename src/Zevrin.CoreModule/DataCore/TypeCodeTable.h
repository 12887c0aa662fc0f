#pragma once

#include <cstdint>
#include <shared_mutex>
#include <string>
#include <unordered_map>
#include <vector>

#include "Zevrin.CoreModule/DataCore/DataObject.h"

namespace zevrin {

/// The two-way registry of message classes and their codes; 0 stands for no code. Safe on any thread.
class TypeCodeTable {
public:
    /// The registry of the process. It outlives every runtime, since socket threads read it.
    static TypeCodeTable& Current();

    /// A class or a code that is taken already is logged and changes nothing.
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

    /// In the order of registration.
    std::vector<const TypeInfo*> Types() const;

    std::string ToFormatString(std::string_view nlIndent = {}) const;

private:
    std::unordered_map<const TypeInfo*, int32_t> typeCodeDic;
    std::unordered_map<int32_t, const TypeInfo*> codeTypeDic;
    std::vector<const TypeInfo*> types;
    mutable std::shared_mutex lockObject;
};

}  // namespace zevrin
