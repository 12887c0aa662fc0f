#include "gameConfigs/Table.h"

#include <utility>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "engine/system/Files.h"
#include "gameConfigs/FileErrors.h"
#include "gameConfigs/JsonFileProvider.h"

namespace config {
namespace {

class FolderProvider final : public JsonFileProvider {
public:
    explicit FolderProvider(std::string folder) : folder(std::move(folder)) {}

    std::optional<std::string> GetJsonFile(const std::string& jsonFileName) override {
        return engine::Files::ReadAllText(folder + "/" + jsonFileName + ".json");
    }

private:
    std::string folder;
};

template <class Index, class Key>
void PutRow(Table::Rows& rows, Index& index, const Key& key, const void* row) {
    const auto [entry, isNew] = index.try_emplace(key, rows.size());
    if (isNew) {
        rows.push_back(row);
    } else {
        rows[entry->second] = row;
    }
}

template <class Index, class Key>
const void* GetRow(const Table::Rows& rows, const Index& index, const Key& key) {
    const auto entry = index.find(key);
    return entry == index.end() ? nullptr : rows[entry->second];
}

}  // namespace

Table::Table(const Schema& schema) : schema(schema) {}

Table::~Table() = default;

void Table::LoadConfigs(JsonFileProvider& provider, zevrin::UnknownKeys unknownKeys) {
    BeginLoad();
    for (const std::string name : schema.files) {
        const std::optional<std::string> json = provider.GetJsonFile(name);
        if (!json || json->empty()) {
            Store({});
            continue;
        }
        WithFileNameInErrors(name + ".json", [&] { AddConfigsByJson(*json, unknownKeys); });
    }
}

void Table::LoadConfigs(const std::string& rootPath) {
    FolderProvider provider(rootPath);
    LoadConfigs(provider);
}

void Table::AddConfigsByJson(std::string_view json, zevrin::UnknownKeys unknownKeys) {
    if (json.empty()) return;
    ParsedFile file = schema.parse(json, unknownKeys);
    everLoaded.push_back(std::move(file.owner));
    Store(file.rows);
}

void Table::Store(const Rows& file) {
    rows.insert(rows.end(), file.begin(), file.end());
}

void Table::Put(IdIndex& index, int32_t key, const void* row) {
    PutRow(rows, index, key, row);
}

void Table::Put(TextIndex& index, const std::string& key, const void* row) {
    PutRow(rows, index, key, row);
}

const void* Table::Get(const IdIndex& index, int32_t key) const {
    return GetRow(rows, index, key);
}

const void* Table::Get(const TextIndex& index, const std::string& key) const {
    return GetRow(rows, index, key);
}

void Table::FailMissingKey(const char* field) {
    throw zevrin::FormatError(zevrin::Format("a record has no {0}", field));
}

void Table::FailDuplicateId(int32_t id) const {
    throw zevrin::FormatError(zevrin::Format("{0}.json: two records have the id {1}", schema.files[0], id));
}

}  // namespace config
