#pragma once

#include <vector>

namespace config {

class Table;

/// The tables of the current runtime that every configuration load fills, in load order.
std::vector<Table*> StartupTables();

/// The tables that stay empty unless the hot-fix module loads them.
std::vector<Table*> OnDemandTables();

}  // namespace config
