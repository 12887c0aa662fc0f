#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/assets/Archive.h"

namespace engine {

/// The assets that ship inside the application, by path without extension: "appConfig-win", "game/targetPoint". They
/// are there before any archive is.
class Resources : public zevrin::Singleton<Resources> {
public:
    /// The file that holds them, in Platform::assetFolder. It is read on first use.
    static constexpr const char* kFileName = "resources";
    /// The kind of the entries that are parts of the LayoutLibrary and no assets.
    static constexpr const char* kSharedLayoutKind = "shared-layout";

    /// None when there is no such resource. One that cannot be decoded is logged and gives none.
    static Asset Load(std::string_view path, AssetType type);
    template <class T>
    static std::shared_ptr<const T> Load(std::string_view path) {
        return Load(path, AssetType::Of<T>()).template As<T>();
    }

    /// The resources as they are stored.
    static const std::vector<ArchiveEntry>& Entries();

    /// Gives the theme and the shared pieces to the LayoutLibrary, once. Loading any layout asset does so too.
    static void AddSharedLayouts();

private:
    Archive& Opened();

    ArchivePtr archive;
    bool sharedLayoutsAdded = false;
};

}  // namespace engine
