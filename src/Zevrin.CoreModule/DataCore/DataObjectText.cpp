#include <fmt/format.h>

#include <vector>

#include "Zevrin.CoreModule/DataCore/DataObject.h"

namespace zevrin {
namespace {

void AppendValue(std::string& out, const TypeInfo& type, const void* value, const std::string& indent);

const char* BoolText(bool value) {
    return value ? "True" : "False";
}

void AppendRecord(std::string& out, const TypeInfo& type, const void* record, const std::string& indent) {
    const std::string inner = indent + '\t';
    out.append(type.name).append("{\r\n");
    for (const FieldInfo& field : type.fields) {
        out.append(inner).append(field.name).append(" = ");
        AppendValue(out, *field.type, field.In(record), inner);
        out += ",\r\n";
    }
    out += indent + '}';
}

/// Writes simple elements on one line. Each record starts on a new line.
void AppendArray(std::string& out, const TypeInfo& type, const void* array, const std::string& indent) {
    const size_t count = type.ElementCount(array);
    if (count == 0) {
        out += "null";
        return;
    }
    const bool records = type.element->kind == ValueKind::Record;
    const std::string inner = indent + '\t';
    for (size_t i = 0; i < count; ++i) {
        out += i == 0 ? '{' : ',';
        if (records) out += "\r\n" + inner;
        AppendValue(out, *type.element, type.ElementAt(array, i), inner);
    }
    if (records) out += "\r\n" + indent;
    out += '}';
}

void AppendBools(std::string& out, const std::vector<bool>& values) {
    for (size_t i = 0; i < values.size(); ++i) out.append(i == 0 ? "{" : ",").append(BoolText(values[i]));
    out += values.empty() ? "null" : "}";
}

void AppendValue(std::string& out, const TypeInfo& type, const void* value, const std::string& indent) {
    switch (type.kind) {
        case ValueKind::Bool: out += BoolText(*static_cast<const bool*>(value)); return;
        case ValueKind::Integer: out += std::to_string(type.GetInteger(value)); return;
        case ValueKind::Float: out += fmt::format("{:.7G}", type.GetFloat(value)); return;
        case ValueKind::String: out += *static_cast<const std::string*>(value); return;
        case ValueKind::BoolList: return AppendBools(out, *static_cast<const std::vector<bool>*>(value));
        case ValueKind::Record: return AppendRecord(out, type, value, indent);
        case ValueKind::FixedArray:
        case ValueKind::CountedArray: return AppendArray(out, type, value, indent);
    }
}

}  // namespace

std::string ToFormatString(ConstDataObjectRef obj, std::string_view indent) {
    std::string text;
    AppendRecord(text, *obj.type, obj.object, std::string(indent));
    return text;
}

}  // namespace zevrin
