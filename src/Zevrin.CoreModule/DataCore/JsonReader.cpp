#include <simdjson.h>

#include <cmath>
#include <cstring>
#include <memory>

#include "Zevrin.CoreModule/DataCore/Json.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Strings.h"
#include "Zevrin.CoreModule/System.h"

namespace zevrin::JsonHelper {
namespace {

using simdjson::dom::element;

/// Thrown when a value does not fit its field. Each caller adds its part of `path` when it catches this, so correct
/// JSON needs no path at all.
struct Mismatch {
    std::string problem;
    std::string path = {};
};

template <class T>
T Expect(element json, const char* what) {
    T value;
    if (json.get(value)) throw Mismatch{Format("expected {0}", what)};
    return value;
}

bool Fits(int64_t number, const TypeInfo& type) {
    if (type.size == sizeof(int64_t)) return type.isSigned || number >= 0;
    const int64_t span = int64_t{1} << (type.size * 8);
    return type.isSigned ? number >= -span / 2 && number < span / 2 : number >= 0 && number < span;
}

void ReadInteger(element json, const TypeInfo& type, void* value) {
    const auto number = Expect<int64_t>(json, "an integer");
    if (!Fits(number, type)) throw Mismatch{Format("{0} is out of range", number)};
    type.SetInteger(value, number);
}

void ReadFloat(element json, const TypeInfo& type, void* value) {
    const auto number = Expect<double>(json, "a number");
    if (type.size == sizeof(float) && std::isinf(static_cast<float>(number))) {
        throw Mismatch{Format("{0} is out of range", number)};
    }
    type.SetFloat(value, number);
}

void ReadBoolList(element json, std::vector<bool>& list) {
    list.clear();
    for (const element item : Expect<simdjson::dom::array>(json, "an array")) {
        list.push_back(Expect<bool>(item, "true or false"));
    }
}

class Reader {
public:
    Reader(UnknownKeys unknownKeys, InvalidItems invalidItems) : unknownKeys(unknownKeys), invalidItems(invalidItems) {}

    void Read(element json, const TypeInfo& type, void* value) const {
        switch (type.kind) {
            case ValueKind::Bool: *static_cast<bool*>(value) = Expect<bool>(json, "true or false"); break;
            case ValueKind::Integer: ReadInteger(json, type, value); break;
            case ValueKind::Float: ReadFloat(json, type, value); break;
            case ValueKind::String: *static_cast<std::string*>(value) = Expect<std::string_view>(json, "a text"); break;
            case ValueKind::Record: ReadRecord(json, type, value); break;
            case ValueKind::FixedArray:
            case ValueKind::CountedArray: ReadArray(json, type, value); break;
            case ValueKind::BoolList: ReadBoolList(json, *static_cast<std::vector<bool>*>(value)); break;
        }
    }

private:
    void ReadRecord(element json, const TypeInfo& type, void* record) const {
        size_t next = 0;
        for (const auto [key, item] : Expect<simdjson::dom::object>(json, "an object")) {
            try {
                if (const FieldInfo* field = FindField(type, key, next)) {
                    if (!item.is_null()) Read(item, *field->type, field->In(record));
                } else if (unknownKeys == UnknownKeys::Reject) {
                    throw Mismatch{"unknown field"};
                }
            } catch (Mismatch& mismatch) {
                mismatch.path.insert(0, Format(".{0}", key));
                throw;
            }
        }
    }

    /// Searches from `next`, the field after the one found last, because most keys come in the order of declaration.
    static const FieldInfo* FindField(const TypeInfo& type, std::string_view key, size_t& next) {
        const size_t count = type.fields.size();
        for (size_t tried = 0, i = next; tried < count; ++tried, ++i) {
            if (i == count) i = 0;
            if (type.fields[i].name == key) {
                next = i + 1;
                return &type.fields[i];
            }
        }
        return nullptr;
    }

    void ReadArray(element json, const TypeInfo& type, void* array) const {
        const auto items = Expect<simdjson::dom::array>(json, "an array");
        if (type.kind == ValueKind::CountedArray) {
            type.resize(array, 0);
            type.resize(array, items.size());
        }
        size_t capacity = type.ElementCount(array), index = 0, position = 0;
        for (const element item : items) {
            if (index == capacity) throw Mismatch{Format("more than {0} elements", capacity)};
            try {
                if (!item.is_null()) Read(item, *type.element, type.ElementAt(array, index));
                ++index;
            } catch (Mismatch& mismatch) {
                mismatch.path.insert(0, Format("[{0}]", position));
                if (invalidItems == InvalidItems::Reject || type.kind == ValueKind::FixedArray) throw;
                Logger::Warn("left out: {0}{1}: {2}", type.element->name, mismatch.path, mismatch.problem);
                type.resize(array, index);  // clears the values already read for this item
                type.resize(array, --capacity);
            }
            ++position;
        }
    }

    UnknownKeys unknownKeys;
    InvalidItems invalidItems;
};

template <class T>
void PreferHugePages(T* buffer, size_t count) {
    void* start = buffer;
    size_t bytes = count * sizeof(T);
    if (std::align(System::kHugePageBytes, System::kHugePageBytes, start, bytes)) System::PreferHugePages(start, bytes);
}

/// Uses huge pages for large texts. Parsing needs several times the size of the text in new memory, and with small
/// pages the page faults would take longer than the parsing. Each buffer of the parser has at least one element for
/// each byte of text.
simdjson::simdjson_result<element> ParseText(simdjson::dom::parser& parser, std::string_view text) {
    const size_t size = text.size();
    if (size == 0) return simdjson::EMPTY;
    if (size < System::kHugePageBytes) return parser.parse(text.data(), size);

    if (const auto error = parser.allocate(size)) return error;
    if (const auto error = parser.doc.allocate(size)) return error;
    PreferHugePages(parser.implementation->structural_indexes.get(), size);
    PreferHugePages(parser.doc.tape.get(), size);
    PreferHugePages(parser.doc.string_buf.get(), size);

    simdjson::padded_string padded(size);
    if (!padded.data()) return simdjson::MEMALLOC;
    PreferHugePages(padded.data(), size);
    std::memcpy(padded.data(), text.data(), size);
    return parser.parse(padded);
}

}  // namespace

void Overwrite(std::string_view jsonText, const TypeInfo& type, void* record, UnknownKeys unknownKeys,
               InvalidItems invalidItems) {
    jsonText = WithoutByteOrderMark(jsonText);
    simdjson::dom::parser parser;
    element document;
    const auto error = ParseText(parser, jsonText).get(document);
    if (error) throw FormatError(Format("malformed JSON: {0}", simdjson::error_message(error)));

    try {
        Reader(unknownKeys, invalidItems).Read(document, type, record);
    } catch (const Mismatch& mismatch) {
        std::string_view path = mismatch.path;
        if (path.starts_with('.')) path.remove_prefix(1);
        throw FormatError(path.empty() ? mismatch.problem : Format("{0}: {1}", path, mismatch.problem));
    }
}

}  // namespace zevrin::JsonHelper
