#include "Zevrin.CoreModule/DataCore/TypeInfo.h"

#include <algorithm>
#include <cstring>

#include "Zevrin.CoreModule/DataCore/Reflect.h"

namespace zevrin {

const FieldInfo* TypeInfo::FindField(std::string_view fieldName) const {
    const auto field = std::ranges::find(fields, fieldName, &FieldInfo::name);
    return field == fields.end() ? nullptr : &*field;
}

void* TypeInfo::ElementAt(void* array, size_t index) const {
    return static_cast<char*>(kind == ValueKind::FixedArray ? array : data(array)) + index * element->size;
}

int64_t TypeInfo::GetInteger(const void* value) const {
    uint64_t bits = 0;
    std::memcpy(&bits, value, size);
    const size_t unused = 64 - size * 8;
    return isSigned ? static_cast<int64_t>(bits << unused) >> unused : static_cast<int64_t>(bits);
}

void TypeInfo::SetInteger(void* value, int64_t number) const {
    std::memcpy(value, &number, size);
}

double TypeInfo::GetFloat(const void* value) const {
    return size == sizeof(float) ? *static_cast<const float*>(value) : *static_cast<const double*>(value);
}

void TypeInfo::SetFloat(void* value, double number) const {
    if (size == sizeof(float)) {
        *static_cast<float*>(value) = static_cast<float>(number);
    } else {
        *static_cast<double*>(value) = number;
    }
}

namespace detail {
namespace {

constexpr size_t kCountBytes = 2;

void AddStep(TypeInfo& info, const TypeInfo::WireStep& step) {
    if (!info.wireSteps.empty()) {
        TypeInfo::WireStep& last = info.wireSteps.back();
        if (!step.type && !last.type && last.offset + last.bytes == step.offset) {
            last.bytes += step.bytes;
            return;
        }
    }
    info.wireSteps.push_back(step);
}

/// Appends the steps that encode and decode a value of `type` (TypeInfo::WireStep) to those of `info`, the record or
/// array that contains the value at `offset`.
void AddToWire(TypeInfo& info, const TypeInfo& type, size_t offset) {
    info.minWireSize += type.minWireSize;
    if (type.kind == ValueKind::Record || type.kind == ValueKind::FixedArray) {
        for (const auto& step : type.wireSteps) AddStep(info, {offset + step.offset, step.bytes, step.type});
    } else if (type.kind == ValueKind::Integer || type.kind == ValueKind::Float) {
        AddStep(info, {offset, type.size, nullptr});
    } else {
        AddStep(info, {offset, 0, &type});
    }
}

/// Returns the name in the next "FieldAddress{… name}" of `signature`, and advances `signature` for the next call.
std::string_view NextFieldName(std::string_view& signature) {
    constexpr std::string_view kOpening = "FieldAddress{";
    signature.remove_prefix(signature.find(kOpening) + kOpening.size());
    std::string_view path = signature.substr(0, signature.find(kOpening));
    path = path.substr(0, path.rfind('}'));
    path = path.substr(0, path.find_last_not_of(")}") + 1);
    return path.substr(path.find_last_of(":.") + 1);
}

}  // namespace

TypeInfo DescribeRecord(const RecordDeclaration& record) {
    TypeInfo info{.kind = ValueKind::Record,
                  .size = record.size,
                  .name = record.fullName.substr(record.fullName.rfind(':') + 1),
                  .fullName = record.fullName,
                  .create = record.create,
                  .destroy = record.destroy};
    std::string_view signature = record.signature;
    for (size_t i = 0; record.types[i]; ++i) {
        const size_t offset =
            static_cast<const char*>(record.addresses[i].address) - static_cast<const char*>(record.fieldProbe);
        info.fields.push_back({NextFieldName(signature), offset, &record.types[i]()});
        AddToWire(info, *info.fields.back().type, offset);
    }
    return info;
}

TypeInfo DescribeScalar(ValueKind kind, size_t size, bool isSigned) {
    const bool counted = kind == ValueKind::String || kind == ValueKind::BoolList;
    return {.kind = kind, .size = size, .isSigned = isSigned, .minWireSize = counted ? kCountBytes : size};
}

TypeInfo DescribeFixedArray(const TypeInfo& element, size_t length, bool isText) {
    TypeInfo info{.kind = ValueKind::FixedArray,
                  .size = element.size * length,
                  .isText = isText,
                  .element = &element,
                  .length = length};
    for (size_t i = 0; i < length; ++i) AddToWire(info, element, i * element.size);
    return info;
}

TypeInfo DescribeCountedArray(const TypeInfo& element, size_t (*count)(const void*), void* (*data)(const void*),
                              void (*resize)(void*, size_t)) {
    return {.kind = ValueKind::CountedArray,
            .size = sizeof(std::vector<char>),
            .element = &element,
            .count = count,
            .data = data,
            .resize = resize,
            .minWireSize = kCountBytes};
}

}  // namespace detail
}  // namespace zevrin
