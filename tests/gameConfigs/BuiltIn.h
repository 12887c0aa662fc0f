#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/assets/Resources.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "support/core/TestPaths.h"

namespace tyrsk {

/// Makes these texts, by path, the only built-in resources, stored in `folder`. Call it before any resource is loaded.
inline void UseBuiltInTexts(const support::TempFolder& folder, const std::map<std::string, std::string>& texts) {
    std::vector<engine::ArchiveEntry> entries;
    for (const auto& [path, text] : texts) entries.push_back({path, "txt", path, {text.begin(), text.end()}});
    const engine::Archive archive(engine::Resources::kFileName, std::move(entries));
    engine::Files::WriteAllBytes(folder / engine::Resources::kFileName, archive.ToBytes());
    engine::Platform::Instance().assetFolder = folder.Path();
}

}  // namespace tyrsk
