#include "Zevrin.CoreModule/DataCore/DataObject.h"

#include <cstring>
#include <vector>

#include "Zevrin.CoreModule/BufferExtension.h"

namespace zevrin {
namespace {

using namespace BufferExtension;

bool IsNumber(const TypeInfo& type) {
    return type.kind == ValueKind::Integer || type.kind == ValueKind::Float;
}

void EncodeValue(IWritableBuffer& bw, const TypeInfo& type, const void* value);
void DecodeValue(IReadableBuffer& br, const TypeInfo& type, void* value);

void EncodeSteps(IWritableBuffer& bw, const TypeInfo& type, const void* value) {
    for (const auto& step : type.wireSteps) {
        const uint8_t* const at = static_cast<const uint8_t*>(value) + step.offset;
        step.type ? EncodeValue(bw, *step.type, at) : bw.Write({at, step.bytes});
    }
}

void EncodeCounted(IWritableBuffer& bw, const TypeInfo& type, const void* vector) {
    const TypeInfo& element = *type.element;
    const size_t count = type.count(vector);
    WriteCount(bw, count);
    const auto* const first = static_cast<const uint8_t*>(type.data(vector));
    if (IsNumber(element)) return bw.Write({first, count * element.size});
    for (size_t i = 0; i < count; ++i) EncodeValue(bw, element, first + i * element.size);
}

void EncodeValue(IWritableBuffer& bw, const TypeInfo& type, const void* value) {
    switch (type.kind) {
        case ValueKind::Bool:
        case ValueKind::Integer:
        case ValueKind::Float: return bw.Write({static_cast<const uint8_t*>(value), type.size});
        case ValueKind::String: return WriteUTF8(bw, *static_cast<const std::string*>(value));
        case ValueKind::BoolList: return WriteBooleanArray(bw, *static_cast<const std::vector<bool>*>(value));
        case ValueKind::CountedArray: return EncodeCounted(bw, type, value);
        case ValueKind::Record:
        case ValueKind::FixedArray: return EncodeSteps(bw, type, value);
    }
}

void DecodeSteps(IReadableBuffer& br, const TypeInfo& type, void* value) {
    for (const auto& step : type.wireSteps) {
        uint8_t* const at = static_cast<uint8_t*>(value) + step.offset;
        step.type ? DecodeValue(br, *step.type, at) : br.Read({at, step.bytes});
    }
}

void DecodeCounted(IReadableBuffer& br, const TypeInfo& type, void* vector) {
    const TypeInfo& element = *type.element;
    const size_t count = ReadCount(br, element.minWireSize);
    type.resize(vector, count);
    auto* const first = static_cast<uint8_t*>(type.data(vector));
    if (IsNumber(element)) return br.Read({first, count * element.size});
    for (size_t i = 0; i < count; ++i) DecodeValue(br, element, first + i * element.size);
}

void DecodeValue(IReadableBuffer& br, const TypeInfo& type, void* value) {
    switch (type.kind) {
        case ValueKind::Bool: *static_cast<bool*>(value) = ReadBoolean(br); return;
        case ValueKind::Integer:
        case ValueKind::Float: return br.Read({static_cast<uint8_t*>(value), type.size});
        case ValueKind::String: *static_cast<std::string*>(value) = ReadUTF8(br); return;
        case ValueKind::BoolList: *static_cast<std::vector<bool>*>(value) = ReadBooleanArray(br); return;
        case ValueKind::CountedArray: return DecodeCounted(br, type, value);
        case ValueKind::Record:
        case ValueKind::FixedArray: return DecodeSteps(br, type, value);
    }
}

}  // namespace

void Encode(IWritableBuffer& bw, ConstDataObjectRef obj) {
    EncodeSteps(bw, *obj.type, obj.object);
}

void Decode(IReadableBuffer& br, DataObjectRef obj) {
    DecodeSteps(br, *obj.type, obj.object);
}

void Clear(DataObjectRef obj) {
    for (const auto& step : obj.type->wireSteps) {
        void* const at = static_cast<char*>(obj.object) + step.offset;
        if (!step.type) {
            std::memset(at, 0, step.bytes);
        } else if (step.type->kind == ValueKind::Bool) {
            *static_cast<bool*>(at) = false;
        } else if (step.type->kind == ValueKind::String) {
            static_cast<std::string*>(at)->clear();
        } else if (step.type->kind == ValueKind::BoolList) {
            static_cast<std::vector<bool>*>(at)->clear();
        } else {
            step.type->resize(at, 0);
        }
    }
}

}  // namespace zevrin
