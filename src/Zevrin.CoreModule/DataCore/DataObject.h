#pragma once

#include <string>
#include <string_view>
#include <type_traits>

#include "Zevrin.CoreModule/Buffers.h"
#include "Zevrin.CoreModule/CRC32.h"
#include "Zevrin.CoreModule/DataCore/TypeInfo.h"

namespace zevrin {

/// A message or a record inside one: a plain struct whose fields are declared in wire order. It is a value, so
/// assignment is its deep copy.
template <class T>
concept DataObject = std::is_class_v<T> && std::is_aggregate_v<T>;

/// The code that names T on the wire, whether or not T is registered.
template <DataObject T>
inline constexpr int32_t TypeCodeOf = CRC32::OfName(ShortNameOf<T>());

/// A data object of any class, to be changed.
struct DataObjectRef {
    DataObjectRef(const TypeInfo& type, void* object) : type(&type), object(object) {}
    template <DataObject T>
        requires(!std::is_const_v<T>)
    DataObjectRef(T& object) : DataObjectRef(TypeOf<T>(), &object) {}

    const TypeInfo* type;
    void* object;
};

/// A data object of any class, to be read.
struct ConstDataObjectRef {
    ConstDataObjectRef(const TypeInfo& type, const void* object) : type(&type), object(object) {}
    ConstDataObjectRef(DataObjectRef other) : type(other.type), object(other.object) {}
    template <DataObject T>
    ConstDataObjectRef(const T& object) : ConstDataObjectRef(TypeOf<T>(), &object) {}

    const TypeInfo* type;
    const void* object;
};

/// Throws when an array is too long for its count; `bw` then holds a part of the object.
void Encode(IWritableBuffer& bw, ConstDataObjectRef obj);

/// Overwrites every field. Throws on short or malformed bytes and leaves the object partly decoded.
void Decode(IReadableBuffer& br, DataObjectRef obj);

/// Zeroes every field. Counted arrays keep their storage, so a pooled message decodes without allocating.
void Clear(DataObjectRef obj);

/// The text form for logs, a field on each line.
std::string ToFormatString(ConstDataObjectRef obj, std::string_view indent = {});

/// A message that the hot-fix module defines: it has no C++ class and states its own code.
class HotDataObject {
public:
    virtual ~HotDataObject() = default;
    virtual void Encode(IWritableBuffer& bw) const = 0;
    virtual void Decode(IReadableBuffer& br) = 0;
    virtual std::string ToFormatString(std::string_view indent) const = 0;
    virtual void Clear() = 0;
    virtual void ReleaseToCache() = 0;
    virtual int32_t GetTypeCode() const = 0;
};

}  // namespace zevrin
