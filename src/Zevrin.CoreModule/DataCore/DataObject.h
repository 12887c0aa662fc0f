#pragma once

#include <string>
#include <string_view>
#include <type_traits>

#include "Zevrin.CoreModule/Buffers.h"
#include "Zevrin.CoreModule/CRC32.h"
#include "Zevrin.CoreModule/DataCore/TypeInfo.h"

namespace zevrin {

/// A network message, or a record inside a message: a plain struct whose fields are declared in the order in which they
/// are sent. Assignment copies it completely.
template <class T>
concept DataObject = std::is_class_v<T> && std::is_aggregate_v<T>;

/// The code that identifies the message class T on the network. T need not be registered in the TypeCodeTable.
template <DataObject T>
inline constexpr int32_t TypeCodeOf = CRC32::OfName(ShortNameOf<T>());

/// A reference to a data object of any class.
struct DataObjectRef {
    DataObjectRef(const TypeInfo& type, void* object) : type(&type), object(object) {}
    template <DataObject T>
        requires(!std::is_const_v<T>)
    DataObjectRef(T& object) : DataObjectRef(TypeOf<T>(), &object) {}

    const TypeInfo* type;
    void* object;
};

/// A read-only reference to a data object of any class.
struct ConstDataObjectRef {
    ConstDataObjectRef(const TypeInfo& type, const void* object) : type(&type), object(object) {}
    ConstDataObjectRef(DataObjectRef other) : type(other.type), object(other.object) {}
    template <DataObject T>
    ConstDataObjectRef(const T& object) : ConstDataObjectRef(TypeOf<T>(), &object) {}

    const TypeInfo* type;
    const void* object;
};

/// Throws when an array or a text is too long for its 16-bit count. `bw` then contains a part of the object.
void Encode(IWritableBuffer& bw, ConstDataObjectRef obj);

/// Overwrites every field. If the bytes are too short or malformed, throws and leaves the object partly decoded.
void Decode(IReadableBuffer& br, DataObjectRef obj);

/// Resets every field to zero. Vectors keep their memory, so that decoding into a reused message rarely allocates.
void Clear(DataObjectRef obj);

/// Formats the object for logs, with one field on each line.
std::string ToFormatString(ConstDataObjectRef obj, std::string_view indent = {});

/// A message that the hot-fix module defines. It has no C++ class and provides its own type code.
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
