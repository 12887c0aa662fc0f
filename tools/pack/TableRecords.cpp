#include "pack/TableRecords.h"

#include "Zevrin.CoreModule/Format.h"
#include "gameConfigs/TableList.h"
#include "pack/JsonMerge.h"

namespace pack {
namespace {

using zevrin::Format;

std::string ToText(const zevrin::FieldInfo& field, const void* record) {
    const void* const value = field.In(record);
    return field.type->kind == zevrin::ValueKind::String ? *static_cast<const std::string*>(value)
                                                         : std::to_string(field.type->GetInteger(value));
}

}  // namespace

int TableRecords::Record::Line() const {
    return LineOfValue(*file, Format("data[{0}]", index));
}

void TableRecords::Add(std::string_view name, const SourceFile& file) {
    const config::Table* const table = config::TableOfFile(name.substr(0, name.rfind('.')));
    if (!table) return;
    const config::Table::Schema& schema = table->GetSchema();
    config::Table::ParsedFile parsed = ParseStrictly(file, schema.parse);
    owners.push_back(std::move(parsed.owner));

    const char* const keyName = config::KeyOf(*table);
    const zevrin::FieldInfo* const key = keyName ? schema.recordType.FindField(keyName) : nullptr;
    Records& records = tables[table];
    for (size_t i = 0; i < parsed.rows.size(); ++i) {
        const Record record{parsed.rows[i], &file, i, std::string(name)};
        if (key) {
            const std::string value = ToText(*key, record.values);
            if (value.empty()) file.Fail(record.Line(), Format("there is no {0}", keyName));
            const auto [first, isNew] = records.byKey.emplace(value, records.all.size());
            const Record& other = isNew ? record : records.all[first->second];
            // A table can have two files. The records of the second one replace those of the first one on purpose.
            if (!isNew && other.tableFile == name) {
                file.Fail(record.Line(), Format("the {0} {1} is already used at {2}:{3}", keyName, value,
                                                other.file->DisplayPath(), other.Line()));
            }
        }
        records.all.push_back(record);
    }
}

}  // namespace pack
