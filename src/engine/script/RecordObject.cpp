#include "engine/script/RecordObject.h"

#include "Zevrin.CoreModule/ByteBuffer.h"
#include "Zevrin.CoreModule/ByteReader.h"
#include "Zevrin.CoreModule/CodingHelper.h"

namespace engine {
namespace {

using Flags = std::vector<bool>;

bool IsArray(const TypeInfo& type) {
    return type.kind == ValueKind::FixedArray || type.kind == ValueKind::CountedArray;
}

void* ElementOrNull(const TypeInfo& type, void* array, int64_t number) {
    if (!array || number < 1 || size_t(number) > type.ElementCount(array)) return nullptr;
    return type.ElementAt(array, size_t(number) - 1);
}

std::string ReadText(const TypeInfo& type, const void* field) {
    if (type.element->size == 1) return CodingHelper::DecodeUTF8({static_cast<const uint8_t*>(field), type.length});
    return CodingHelper::DecodeUnicode({static_cast<const int16_t*>(field), type.length});
}

void WriteText(const TypeInfo& type, void* field, const std::string& text) {
    if (type.element->size == 1) return CodingHelper::EncodeUTF8(text, {static_cast<uint8_t*>(field), type.length});
    CodingHelper::EncodeUnicode(text, {static_cast<int16_t*>(field), type.length});
}

void Assign(const TypeInfo& type, void* target, const ScriptValue& value);

void AssignInteger(const TypeInfo& type, void* target, const ScriptValue& value) {
    int64_t trial = 0;
    type.SetInteger(&trial, value.AsInteger());
    if (type.GetInteger(&trial) != value.AsInteger()) value.FailNot("a number that fits the field");
    type.SetInteger(target, value.AsInteger());
}

void AssignRecord(const TypeInfo& type, void* target, const ScriptValue& value) {
    if (const RecordObject* source = RecordObject::Of(value); source && source->Read().type == &type) {
        ByteBuffer copy;
        Encode(copy, source->Read());
        ByteReader reader(copy.GetAllReadBuff());
        return Decode(reader, {type, target});
    }
    for (const auto& [name, entry] : value.AsRef().Entries()) {
        const auto* field = type.FindField(name.AsText());
        if (!field) throw ScriptError(std::string(type.name) + " has no member " + name.ToString());
        Assign(*field->type, field->In(target), entry);
    }
}

void AssignArray(const TypeInfo& type, void* target, const ScriptValue& value) {
    if (type.isText) return WriteText(type, target, value.AsText());
    const std::vector<ScriptValue> elements = value.AsRef().Elements();
    if (type.kind == ValueKind::CountedArray) type.resize(target, elements.size());
    if (elements.size() > type.ElementCount(target)) throw ScriptError("too many elements for the field");
    for (size_t i = 0; i < elements.size(); ++i) Assign(*type.element, type.ElementAt(target, i), elements[i]);
}

void Assign(const TypeInfo& type, void* target, const ScriptValue& value) {
    switch (type.kind) {
        case ValueKind::Bool: *static_cast<bool*>(target) = value.IsTrue(); return;
        case ValueKind::Integer: return AssignInteger(type, target, value);
        case ValueKind::Float: return type.SetFloat(target, value.AsNumber());
        case ValueKind::String: *static_cast<std::string*>(target) = value.AsText(); return;
        case ValueKind::Record: return AssignRecord(type, target, value);
        case ValueKind::FixedArray:
        case ValueKind::CountedArray: return AssignArray(type, target, value);
        case ValueKind::BoolList:
            Flags flags;
            for (const ScriptValue& flag : value.AsRef().Elements()) flags.push_back(flag.IsTrue());
            *static_cast<Flags*>(target) = std::move(flags);
    }
}

}  // namespace

std::shared_ptr<RecordObject> RecordObject::Create(const TypeInfo& type, const ScriptValue& fields) {
    const std::shared_ptr<void> record(type.create(), type.destroy);
    AssignRecord(type, record.get(), fields);
    return std::make_shared<RecordObject>(
        type, [record] { return record.get(); }, Access::Writable);
}

ScriptValue RecordObject::Lasting(const TypeInfo& type, const void* record) {
    if (!record) return {};
    return std::make_shared<RecordObject>(
        type, [record] { return const_cast<void*>(record); }, Access::ReadOnly);
}

const RecordObject* RecordObject::Of(const ScriptValue& value) {
    const auto* object = dynamic_cast<const RecordObject*>(value.AsHost());
    return object && object->type.kind == ValueKind::Record ? object : nullptr;
}

DataObjectRef RecordObject::Edit() const {
    if (access == Access::ReadOnly) throw ScriptError("this " + TypeName() + " is read-only");
    return {type, Locate()};
}

std::string RecordObject::TypeName() const {
    return IsArray(type) ? "array" : std::string(type.name);
}

// Each use of a field or an element locates it again through the record or array that contains it, because an array may
// have been resized in the meantime.
ScriptValue RecordObject::Get(const ScriptValue& key) const {
    Locate();
    if (IsArray(type)) {
        return View(*type.element, [type = &type, array = locate, number = key.AsInteger()] {
            return ElementOrNull(*type, array(), number);
        });
    }
    const auto* field = type.FindField(key.AsText());
    if (!field) return HostObject::Get(key);
    return View(*field->type, [field, locate = locate] {
        void* const record = locate();
        return record ? field->In(record) : nullptr;
    });
}

void RecordObject::Set(const ScriptValue& key, const ScriptValue& value) const {
    void* const object = Edit().object;
    if (IsArray(type)) {
        if (void* element = ElementOrNull(type, object, key.AsInteger())) return Assign(*type.element, element, value);
    } else if (const auto* field = type.FindField(key.AsText())) {
        return Assign(*field->type, field->In(object), value);
    }
    HostObject::Set(key, value);
}

int64_t RecordObject::Length() const {
    return IsArray(type) ? int64_t(type.ElementCount(Locate())) : HostObject::Length();
}

void* RecordObject::Locate() const {
    void* const object = locate();
    if (!object) FailGone();
    return object;
}

ScriptValue RecordObject::View(const TypeInfo& type, Locator locate) const {
    const void* const value = locate();
    if (!value) return {};
    if (type.isText) return ReadText(type, value);
    switch (type.kind) {
        case ValueKind::Bool: return *static_cast<const bool*>(value);
        case ValueKind::Integer: return type.GetInteger(value);
        case ValueKind::Float: return type.GetFloat(value);
        case ValueKind::String: return *static_cast<const std::string*>(value);
        case ValueKind::BoolList: {
            const Flags& flags = *static_cast<const Flags*>(value);
            return ScriptValue::List({flags.begin(), flags.end()});
        }
        default: return std::make_shared<RecordObject>(type, std::move(locate), access);
    }
}

}  // namespace engine
