/// The containers of the configuration tables. Each record type has a table, `configs()`:
///
///     const ItemTmpl* item = ItemTmpl::Find(id);
///     for (const ItemTmpl& item : ItemTmpl::configs()) ...
///
/// A table belongs to the current Runtime. A pointer to a record stays valid until that Runtime ends, even if a reload
/// removes the record from the table.
#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <iterator>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Zevrin.CoreModule/DataCore/Json.h"

namespace config {

class JsonFileProvider;

/// The common base of all tables. Loading throws FormatError with the file's name when a file is not valid. The table
/// may then lack records.
class Table {
public:
    using Rows = std::vector<const void*>;

    struct ParsedFile {
        std::shared_ptr<const void> owner;
        Rows rows;
    };

    struct Schema {
        std::span<const char* const> files;  // without extension, in load order
        const zevrin::TypeInfo& recordType;
        ParsedFile (*parse)(std::string_view json, zevrin::UnknownKeys unknownKeys);
    };

    explicit Table(const Schema& schema);
    Table(const Table&) = delete;
    Table& operator=(const Table&) = delete;
    virtual ~Table();

    const Schema& GetSchema() const { return schema; }
    size_t size() const { return rows.size(); }
    bool IsConfigsEmpty() const { return rows.empty(); }
    /// Returns the records in table order. Each points to an object of the schema's record type.
    const Rows& UntypedRecords() const { return rows; }

    /// Replaces all records with those of the table's files. Ignores missing files.
    void LoadConfigs(JsonFileProvider& provider, zevrin::UnknownKeys unknownKeys = zevrin::UnknownKeys::Ignore);
    /// Loads the table's files from a folder. Throws when a file is missing.
    void LoadConfigs(const std::string& rootPath);
    /// Adds the records of one file, which has the form {"data": [...]}. Ignores an empty text.
    void AddConfigsByJson(std::string_view json, zevrin::UnknownKeys unknownKeys = zevrin::UnknownKeys::Ignore);

protected:
    using IdIndex = std::unordered_map<int32_t, size_t>;
    using TextIndex = std::unordered_map<std::string, size_t>;

    virtual void BeginLoad() { rows.clear(); }
    virtual void Store(const Rows& file);

    /// Replaces the row with the same key, or appends the row if there is none.
    void Put(IdIndex& index, int32_t key, const void* row);
    void Put(TextIndex& index, const std::string& key, const void* row);
    const void* Get(const IdIndex& index, int32_t key) const;
    const void* Get(const TextIndex& index, const std::string& key) const;

    [[noreturn]] static void FailMissingKey(const char* field);
    [[noreturn]] void FailDuplicateId(int32_t id) const;

    Rows rows;

private:
    Schema schema;
    std::vector<std::shared_ptr<const void>> everLoaded;
};

/// A table without keys. Contains all records in load order, including duplicates.
template <class T>
class ListTable : public Table {
public:
    class Iterator {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = T;
        using difference_type = std::ptrdiff_t;
        using pointer = const T*;
        using reference = const T&;

        Iterator() = default;
        explicit Iterator(const void* const* row) : position(row) {}

        const T& operator*() const { return *Record(*position); }
        const T* operator->() const { return Record(*position); }
        Iterator& operator++() { return *this = Iterator(position + 1); }
        Iterator operator++(int) { return Iterator(position++); }
        bool operator==(const Iterator&) const = default;

    private:
        const void* const* position = nullptr;
    };

    using Table::Table;

    Iterator begin() const { return Iterator(rows.data()); }
    Iterator end() const { return Iterator(rows.data() + rows.size()); }
    /// Returns the record at `index` in table order, or null.
    const T* At(size_t index) const { return index < rows.size() ? Record(rows[index]) : nullptr; }

    /// Returns the first record that matches, or null.
    template <std::predicate<const T&> Match>
    const T* Find(Match match) const {
        for (const T& record : *this) {
            if (match(record)) return &record;
        }
        return nullptr;
    }

    /// Appends all matching records to `ret`, in table order.
    template <std::predicate<const T&> Match>
    void FindAll(Match match, std::vector<const T*>& ret) const {
        for (const T& record : *this) {
            if (match(record)) ret.push_back(&record);
        }
    }

protected:
    static const T* Record(const void* row) { return static_cast<const T*>(row); }
};

/// A table with the key `id`. A later record replaces an earlier one with the same id, at the same position.
template <class T>
class KeyedTable final : public ListTable<T> {
public:
    using ListTable<T>::ListTable;
    using ListTable<T>::Find;

    const T* Find(int32_t key) const { return this->Record(this->Get(index, key)); }

private:
    void BeginLoad() override {
        Table::BeginLoad();
        index.clear();
    }

    void Store(const Table::Rows& file) override {
        for (const void* row : file) this->Put(index, this->Record(row)->id, row);
    }

    Table::IdIndex index;
};

/// Like KeyedTable, but with the key `productId`. Loading throws when a record has none.
template <class T>
class TextKeyedTable final : public ListTable<T> {
public:
    using ListTable<T>::ListTable;
    using ListTable<T>::Find;

    const T* Find(const std::string& key) const { return this->Record(this->Get(index, key)); }

private:
    void BeginLoad() override {
        Table::BeginLoad();
        index.clear();
    }

    void Store(const Table::Rows& file) override {
        for (const void* row : file) {
            const std::string& key = this->Record(row)->productId;
            if (key.empty()) Table::FailMissingKey("productId");
            this->Put(index, key, row);
        }
    }

    Table::TextIndex index;
};

/// A table of the hot-fix module, with one file. Replaces the old records only after the whole file has been read.
template <class T>
class HotTable : public ListTable<T> {
public:
    using ListTable<T>::ListTable;

    /// Returns the last record that matches, or null.
    template <std::predicate<const T&> Match>
    const T* Find(Match match) const {
        for (size_t i = this->size(); i-- > 0;) {
            if (match(*this->At(i))) return this->At(i);
        }
        return nullptr;
    }

protected:
    void BeginLoad() override {}
    void Store(const Table::Rows& file) override { this->rows = file; }
};

template <class T>
class HotKeyedTable final : public HotTable<T> {
public:
    using HotTable<T>::HotTable;
    using HotTable<T>::Find;

    /// Throws FormatError when two records of the table have the same id.
    const T* Find(int32_t key) const {
        if (keyIndexMap.empty()) keyIndexMap = MakeIndex();
        return this->Record(this->Get(keyIndexMap, key));
    }

private:
    void Store(const Table::Rows& file) override {
        HotTable<T>::Store(file);
        keyIndexMap.clear();
    }

    Table::IdIndex MakeIndex() const {
        Table::IdIndex index;
        for (const T& record : *this) {
            if (!index.emplace(record.id, index.size()).second) this->FailDuplicateId(record.id);
        }
        return index;
    }

    mutable Table::IdIndex keyIndexMap;
};

}  // namespace config
