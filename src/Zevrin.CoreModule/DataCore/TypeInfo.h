#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>
#include <vector>

namespace zevrin {

enum class ValueKind : uint8_t {
    Bool,
    Integer,  ///< any width, enums included
    Float,    ///< float or double
    String,
    Record,
    FixedArray,    ///< std::array, FixedText, FixedUtf8
    CountedArray,  ///< std::vector of anything but bool
    BoolList,      ///< std::vector<bool>, whose elements have no address
};

struct TypeInfo;

struct FieldInfo {
    std::string_view name;
    size_t offset;
    const TypeInfo* type;

    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

/// The run-time description of a plain record or of one of its values. The codec, the debug text, the JSON reader and
/// the script bridge all walk these, so none of them is written for a particular class.
struct TypeInfo {
    ValueKind kind;
    size_t size;  ///< in memory
    bool isSigned = false;
    bool isText = false;  ///< a FixedArray that is a FixedText or FixedUtf8

    // Records
    std::string_view name;      ///< "tagItem"
    std::string_view fullName;  ///< "tyrsk::tagItem"
    std::vector<FieldInfo> fields;
    void* (*create)() = nullptr;
    void (*destroy)(void* record) = nullptr;

    // Arrays
    const TypeInfo* element = nullptr;
    size_t length = 0;  ///< of a FixedArray
    size_t (*count)(const void* vector) = nullptr;
    void* (*data)(const void* vector) = nullptr;
    void (*resize)(void* vector, size_t count) = nullptr;

    /// The wire form, flattened: nested records are opened up and neighbouring numbers are joined into one copy.
    struct WireStep {
        size_t offset;
        size_t bytes;          ///< copied as they are, when `type` is null
        const TypeInfo* type;  ///< otherwise a Bool, String, CountedArray or BoolList
    };
    std::vector<WireStep> wireSteps;
    size_t minWireSize = 0;  ///< with every counted array empty

    const FieldInfo* FindField(std::string_view fieldName) const;

    /// Elements of a FixedArray or CountedArray value.
    size_t ElementCount(const void* array) const { return kind == ValueKind::FixedArray ? length : count(array); }
    void* ElementAt(void* array, size_t index) const;
    const void* ElementAt(const void* array, size_t index) const { return ElementAt(const_cast<void*>(array), index); }

    /// An Integer value of any width; setting keeps the low bits.
    int64_t GetInteger(const void* value) const;
    void SetInteger(void* value, int64_t number) const;
    /// A Float value of either width.
    double GetFloat(const void* value) const;
    void SetFloat(void* value, double number) const;
};

/// Defined by REFLECT(T) in one source file (Reflect.h); a type without one is a link error.
template <class T>
const TypeInfo& TypeOf();

namespace detail {
template <class T>
consteval const char* TypeSignature() {
    return __PRETTY_FUNCTION__;
}
}  // namespace detail

/// "tyrsk::guild::tagGuildBase"
template <class T>
consteval std::string_view FullNameOf() {
    const std::string_view signature = detail::TypeSignature<T>();
    const size_t start = signature.find("T = ") + 4;
    return signature.substr(start, signature.size() - 1 - start);
}

/// "tagGuildBase"
template <class T>
consteval std::string_view ShortNameOf() {
    const std::string_view full = FullNameOf<T>();
    return full.substr(full.rfind(':') + 1);
}

}  // namespace zevrin
