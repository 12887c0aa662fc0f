#include "HostileValues.h"

#include <algorithm>
#include <limits>

#include "Target.h"
#include "Zevrin.CoreModule/ByteReader.h"
#include "Zevrin.CoreModule/CodingHelper.h"
#include "Zevrin.CoreModule/DataCore/TypeCodeTable.h"

namespace fuzz {

using namespace zevrin;

namespace {

constexpr size_t kMostRemembered = 200, kMostExamples = 20;
constexpr int64_t kLeastId = 100'000;

constexpr int64_t kExtremes[] = {0,    0,     -1,     -2,        127,       128,       255,
                                 1000, 32767, -32768, INT32_MAX, INT32_MIN, INT64_MAX, INT64_MIN};
constexpr double kInfinity = std::numeric_limits<double>::infinity();
constexpr double kNaN = std::numeric_limits<double>::quiet_NaN();
constexpr double kOddFloats[] = {0, -1, 1e-30, 1e9, 3e38, -3e38, kInfinity, -kInfinity, kNaN, kNaN, kNaN};
constexpr size_t kLengths[] = {0, 0, 1, 1, 2, 3, 5, 12};
constexpr const char* kTexts[] = {
    "", "青玄", "{0}{", "}{9}", "<color=", "<link=1:2>", "<sprite=-1>", "\n\n", "../a", "12345678"};

template <class T>
void Remember(std::vector<T>& values, T value) {
    if (values.size() < kMostRemembered && std::ranges::count(values, value) == 0) values.push_back(std::move(value));
}

void ForEachInteger(const TypeInfo& type, void* value, std::string_view field, const auto& visit) {
    if (type.kind == ValueKind::Integer) {
        visit(type, value, field);
    } else if (type.kind == ValueKind::Record) {
        for (const FieldInfo& member : type.fields) ForEachInteger(*member.type, member.In(value), member.name, visit);
    } else if (type.element && !type.isText && type.kind != ValueKind::BoolList) {
        for (size_t i = 0; i < type.ElementCount(value); ++i) {
            ForEachInteger(*type.element, type.ElementAt(value, i), field, visit);
        }
    }
}

}  // namespace

std::optional<Message> Message::Of(const Packet& packet) {
    const TypeInfo* type = TypeCodeTable::Current().TryGetType(packet.msgDataTypeCode);
    if (!type) return {};
    std::optional<Message> decoded;
    Rejecting([&] {
        const Message message(*type);
        ByteReader reader(packet.msgData.GetAllReadBuff());
        Decode(reader, {*type, message.object.get()});
        decoded = message;
    });
    return decoded;
}

void HostileValues::Learn(const Packet& packet) {
    const std::optional<Message> message = Message::Of(packet);
    if (!message) return;
    auto row = std::ranges::find(examples, message->type, [](const auto& ofClass) { return ofClass.front().type; });
    if (row == examples.end()) row = examples.emplace(row);
    if (row->size() == kMostExamples) return;
    row->push_back(*message);
    ForEachInteger(*message->type, message->object.get(), {}, [this](auto& type, void* value, auto field) {
        const int64_t number = type.GetInteger(value);
        Remember(byField[field], number);
        if (number >= kLeastId) Remember(ids, number);
    });
}

void HostileValues::Readdress(const Message& message) {
    ForEachInteger(*message.type, message.object.get(), {}, [this](auto& type, void* value, auto field) {
        const int64_t number = type.GetInteger(value);
        if (number >= kLeastId && std::ranges::count(ids, number) == 0) type.SetInteger(value, Integer(field));
    });
}

std::optional<Message> HostileValues::AnyExample() {
    if (examples.empty()) return {};
    return Message::Of(*AnyOf(AnyOf(examples)).ToPacket());
}

Message HostileValues::Invent(const TypeInfo& type) {
    const Message message(type);
    SpoilWhole(type, message.object.get(), {});
    return message;
}

void HostileValues::SpoilPart(const TypeInfo& type, void* value, std::string_view field) {
    const bool isList = !type.isText && (type.kind == ValueKind::FixedArray || type.kind == ValueKind::CountedArray);
    if (!type.fields.empty() && random.Next(16) != 0) {
        // Chooses floats more often. They are rare, but affect the most code: paths, culling and skeletons.
        FieldInfo member = AnyOf(type.fields);
        if (member.type->kind != ValueKind::Float) member = AnyOf(type.fields);
        SpoilPart(*member.type, member.In(value), member.name);
    } else if (isList && type.ElementCount(value) > 0 && random.Next(4) != 0) {
        SpoilPart(*type.element, type.ElementAt(value, random.Next(int32_t(type.ElementCount(value)))), field);
    } else if (type.kind == ValueKind::CountedArray && random.Next(2) == 0) {
        type.resize(value, AnyOf(kLengths));
    } else if (type.kind == ValueKind::Integer && random.Next(4) == 0) {
        LLVMFuzzerMutate(static_cast<uint8_t*>(value), type.size, type.size);
    } else {
        SpoilWhole(type, value, field);
    }
}

void HostileValues::SpoilWhole(const TypeInfo& type, void* value, std::string_view field) {
    if (type.isText) return SpoilText(type, value);
    switch (type.kind) {
        case ValueKind::Bool: *static_cast<bool*>(value) = random.Next(2) == 0; return;
        case ValueKind::Integer: return type.SetInteger(value, Integer(field));
        case ValueKind::Float: return type.SetFloat(value, Float());
        case ValueKind::String: *static_cast<std::string*>(value) = AnyOf(kTexts); return;
        case ValueKind::BoolList: return static_cast<std::vector<bool>*>(value)->resize(AnyOf(kLengths), true);
        case ValueKind::Record:
            for (const FieldInfo& member : type.fields) SpoilWhole(*member.type, member.In(value), member.name);
            return;
        case ValueKind::CountedArray: type.resize(value, AnyOf(kLengths)); [[fallthrough]];
        case ValueKind::FixedArray:
            for (size_t i = 0; i < type.ElementCount(value); ++i) {
                SpoilWhole(*type.element, type.ElementAt(value, i), field);
            }
    }
}

void HostileValues::SpoilText(const TypeInfo& type, void* value) {
    const std::vector<int16_t> units = CodingHelper::GetUnicodeChars(AnyOf(kTexts));
    const bool noise = random.Next(4) == 0;
    for (size_t i = 0; i < type.length; ++i) {
        type.element->SetInteger(type.ElementAt(value, i), noise ? random.Next() : i < units.size() ? units[i] : 0);
    }
}

int64_t HostileValues::Integer(std::string_view field) {
    const bool isError = field.find("rror") != std::string_view::npos;
    if (isError && random.Next(4) != 0) return 0;
    for (const auto& [fragment, values] : suggested) {
        if (field.find(fragment) != std::string_view::npos && random.Next(2) == 0) return AnyOf(values);
    }
    if (const auto seen = byField.find(field); seen != byField.end() && random.Next(2) == 0) return AnyOf(seen->second);
    switch (random.Next(3)) {
        case 0: return AnyOf(kExtremes);
        case 1: return AnyOf(ids);
        default: return random.Next(12);
    }
}

double HostileValues::Float() {
    constexpr double kMapSize = 30;
    return random.Next(2) == 0 ? AnyOf(kOddFloats) : random.NextDouble() * kMapSize;
}

}  // namespace fuzz
