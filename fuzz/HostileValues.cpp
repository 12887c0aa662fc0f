#include "HostileValues.h"

#include <algorithm>
#include <limits>

#include "Zevrin.CoreModule/ByteBuffer.h"
#include "Zevrin.CoreModule/CodingHelper.h"
#include "Zevrin.CoreModule/DataCore/TypeCodeTable.h"

namespace fuzz {

using namespace zevrin;

namespace {

constexpr size_t kMostRemembered = 200;
constexpr int64_t kLeastId = 100'000;
constexpr int kFewFields = 6;

constexpr int64_t kExtremes[] = {0,    0,     -1,     -2,        127,       128,       255,
                                 1000, 32767, -32768, INT32_MAX, INT32_MIN, INT64_MAX, INT64_MIN};
constexpr double kInfinity = std::numeric_limits<double>::infinity();
constexpr double kOddFloats[] = {
    0, -1, 1e-30, 1e9, 3e38, -3e38, kInfinity, -kInfinity, std::numeric_limits<double>::quiet_NaN()};
constexpr size_t kLengths[] = {0, 0, 1, 1, 2, 3, 5, 12};
constexpr const char* kTexts[] = {
    "", "青玄", "{0}{", "}{9}", "<color=", "<link=1:2>", "<sprite=-1>", "\n\n", "../a", "12345678"};

template <class T>
void Remember(std::vector<T>& values, T value) {
    if (values.size() < kMostRemembered && std::ranges::count(values, value) == 0) values.push_back(std::move(value));
}

}  // namespace

void HostileValues::Learn(const Packet& packet) {
    const TypeInfo* type = TypeCodeTable::Current().TryGetType(packet.msgDataTypeCode);
    if (!type) return;
    const std::shared_ptr<void> message(type->create(), type->destroy);
    if (!packet.TryGet({*type, message.get()})) return;
    Learn(*type, message.get(), {});
    Remember(examples[type], message);
}

void HostileValues::Learn(const TypeInfo& type, const void* value, std::string_view field) {
    if (type.kind == ValueKind::Integer) {
        const int64_t number = type.GetInteger(value);
        Remember(byField[field], number);
        if (number >= kLeastId) Remember(ids, number);
    } else if (type.kind == ValueKind::Record) {
        for (const FieldInfo& member : type.fields) Learn(*member.type, member.In(value), member.name);
    } else if (type.element && !type.isText && type.kind != ValueKind::BoolList) {
        for (size_t i = 0; i < type.ElementCount(value); ++i) Learn(*type.element, type.ElementAt(value, i), field);
    }
}

std::shared_ptr<void> HostileValues::Make(const TypeInfo& type, uint64_t seed) {
    random = Random(seed);
    const std::shared_ptr<void> message(type.create(), type.destroy);
    const auto real = examples.find(&type);
    const bool fromExample = real != examples.end() && random.Next(3) != 0;
    if (fromExample) {
        ByteBuffer copy;
        Encode(copy, {type, AnyOf(real->second).get()});
        Decode(copy, {type, message.get()});
    }
    Spoil(type, message.get(), {}, fromExample ? kFewFields : 1);
    return message;
}

void HostileValues::Spoil(const TypeInfo& type, void* value, std::string_view field, int rarity) {
    const bool now = random.Next(rarity) == 0;
    if (type.isText) return now ? SpoilText(type, value) : void();
    switch (type.kind) {
        case ValueKind::Bool: return now ? void(*static_cast<bool*>(value) = random.Next(2) == 0) : void();
        case ValueKind::Integer: return now ? type.SetInteger(value, Integer(field)) : void();
        case ValueKind::Float: return now ? type.SetFloat(value, Float()) : void();
        case ValueKind::String: return now ? void(*static_cast<std::string*>(value) = AnyOf(kTexts)) : void();
        case ValueKind::BoolList: return;
        case ValueKind::Record:
            for (const FieldInfo& member : type.fields) Spoil(*member.type, member.In(value), member.name, rarity);
            return;
        case ValueKind::CountedArray:
            if (now) type.resize(value, AnyOf(kLengths));
            [[fallthrough]];
        case ValueKind::FixedArray:
            for (size_t i = 0; i < type.ElementCount(value); ++i) {
                Spoil(*type.element, type.ElementAt(value, i), field, rarity);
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
    return random.Next(3) == 0 ? AnyOf(kOddFloats) : random.NextDouble() * kMapSize;
}

}  // namespace fuzz
