#pragma once

#include <string_view>
#include <vector>

namespace config {

class Table;

/// Returns the tables that are loaded with the configuration, in load order.
std::vector<Table*> StartupTables();

/// Returns the tables that stay empty until the hot-fix module loads them.
std::vector<Table*> OnDemandTables();

/// Returns the table that loads the file of this name (without extension), or null.
Table* TableOfFile(std::string_view name);

/// Returns the name of the field that identifies a record of the table, or null if its records need no identity.
const char* KeyOf(const Table& table);

}  // namespace config
