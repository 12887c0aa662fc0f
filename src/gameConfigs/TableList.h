#pragma once

#include <vector>

namespace config {

class Table;

/// Returns the tables that are loaded with the configuration, in load order.
std::vector<Table*> StartupTables();

/// Returns the tables that stay empty until the hot-fix module loads them.
std::vector<Table*> OnDemandTables();

}  // namespace config
