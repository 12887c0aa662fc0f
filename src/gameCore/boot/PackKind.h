#pragma once

#include <algorithm>
#include <string>

#include "gameConfigs/ConfigFileUnpack.h"
#include "gameConfigs/Table.h"
#include "gameConfigs/TableList.h"

namespace tyrsk {

/// Configurations and engine code share their format and their signing key. Only a configuration has the file of a
/// table outside any folder.
inline bool IsConfiguration(const ConfigFileUnpack& pack) {
    for (const config::Table* table : config::StartupTables()) {
        for (const std::string file : table->GetSchema().files) {
            if (std::ranges::count(pack.GetFileList(), file + ".json") > 0) return true;
        }
    }
    return false;
}

}  // namespace tyrsk
