/// Include this only in source files that define tables, because it compiles slowly.
#pragma once

#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

#include "Zevrin.CoreModule/DataCore/Json.h"
#include "Zevrin.CoreModule/DataCore/Reflect.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameConfigs/Table.h"

/// Declares the fields of a record in namespace config, and defines its `configs()`. Use it outside all namespaces.
#define DEFINE_TABLE(Record)                                                                \
    auto config::Record::configs()->decltype(configs()) {                                   \
        return zevrin::Runtime::Current().Get<config::detail::TableHolder<Record>>().table; \
    }                                                                                       \
    REFLECT(config::Record)

namespace config::detail {

/// The content of one table file.
template <class T>
struct FileData {
    std::vector<T> data;
};

template <class T>
Table::ParsedFile ParseFile(std::string_view json, zevrin::UnknownKeys unknownKeys) {
    auto file = std::make_shared<const FileData<T>>(zevrin::JsonHelper::Parse<FileData<T>>(json, unknownKeys));
    Table::Rows rows;
    rows.reserve(file->data.size());
    for (const T& record : file->data) rows.push_back(&record);
    return {std::move(file), std::move(rows)};
}

template <class T>
struct TableHolder {
    std::remove_reference_t<decltype(T::configs())> table{{T::CONFIG_FILES, zevrin::TypeOf<T>(), &ParseFile<T>}};
};

}  // namespace config::detail
