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

/// Replaces the built-in resources by `texts`, whose keys are paths. Stores them in `folder`. Call it before any
/// resource is loaded.
inline void UseBuiltInTexts(const support::TempFolder& folder, const std::map<std::string, std::string>& texts) {
    std::vector<engine::ArchiveEntry> entries;
    for (const auto& [path, text] : texts) entries.push_back({path, "txt", path, {text.begin(), text.end()}});
    const engine::Archive archive(engine::Resources::kFileName, std::move(entries));
    engine::Files::WriteAllBytes(folder / engine::Resources::kFileName, archive.ToBytes());
    engine::Platform::Instance().assetFolder = folder.Path();
}

}  // namespace tyrsk
