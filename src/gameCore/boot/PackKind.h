#pragma once

#include <algorithm>
#include <string>

#include "gameConfigs/ConfigFileUnpack.h"
#include "gameConfigs/Table.h"
#include "gameConfigs/TableList.h"

namespace tyrsk {

/// Whether the pack is a configuration. Engine code has the same format and signing key, but no table files at its top
/// level.
inline bool IsConfiguration(const ConfigFileUnpack& pack) {
    for (const config::Table* table : config::StartupTables()) {
        for (const std::string file : table->GetSchema().files) {
            if (std::ranges::count(pack.GetFileList(), file + ".json") > 0) return true;
        }
    }
    return false;
}

}  // namespace tyrsk
