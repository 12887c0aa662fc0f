#include <fmt/format.h>

#include <cmath>

#include "Zevrin.CoreModule/DataCore/Json.h"
#include "Zevrin.CoreModule/Utf16.h"

namespace zevrin::JsonHelper {
namespace {

void Write(std::string& out, const TypeInfo& type, const void* value);

void WriteText(std::string& out, std::string_view text) {
    out += '"';
    for (const char c : SanitizeUtf8(text)) {
        switch (c) {
            case '"': out += "\\\""; break;
            case '\\': out += "\\\\"; break;
            case '\n': out += "\\n"; break;
            case '\r': out += "\\r"; break;
            case '\t': out += "\\t"; break;
            default:
                if (static_cast<unsigned char>(c) < ' ') {
                    out += fmt::format("\\u{:04x}", static_cast<int>(c));
                } else {
                    out += c;
                }
        }
    }
    out += '"';
}

std::string FloatText(const TypeInfo& type, const void* value) {
    const double number = type.GetFloat(value);
    if (!std::isfinite(number)) return "null";
    return type.size == sizeof(float) ? fmt::to_string(static_cast<float>(number)) : fmt::to_string(number);
}

void WriteRecord(std::string& out, const TypeInfo& type, const void* record) {
    out += '{';
    for (const FieldInfo& field : type.fields) {
        if (&field != type.fields.data()) out += ',';
        WriteText(out, field.name);
        out += ':';
        Write(out, *field.type, field.In(record));
    }
    out += '}';
}

template <class WriteElement>
void WriteArray(std::string& out, size_t count, WriteElement writeElement) {
    out += '[';
    for (size_t i = 0; i < count; ++i) {
        if (i > 0) out += ',';
        writeElement(i);
    }
    out += ']';
}

void Write(std::string& out, const TypeInfo& type, const void* value) {
    switch (type.kind) {
        case ValueKind::Bool: out += *static_cast<const bool*>(value) ? "true" : "false"; break;
        case ValueKind::Integer: out += std::to_string(type.GetInteger(value)); break;
        case ValueKind::Float: out += FloatText(type, value); break;
        case ValueKind::String: WriteText(out, *static_cast<const std::string*>(value)); break;
        case ValueKind::Record: WriteRecord(out, type, value); break;
        case ValueKind::FixedArray:
        case ValueKind::CountedArray:
            WriteArray(out, type.ElementCount(value),
                       [&](size_t i) { Write(out, *type.element, type.ElementAt(value, i)); });
            break;
        case ValueKind::BoolList: {
            const auto& list = *static_cast<const std::vector<bool>*>(value);
            WriteArray(out, list.size(), [&](size_t i) { out += list[i] ? "true" : "false"; });
            break;
        }
    }
}

}  // namespace

std::string ToJson(const TypeInfo& type, const void* record) {
    std::string out;
    Write(out, type, record);
    return out;
}

}  // namespace zevrin::JsonHelper
