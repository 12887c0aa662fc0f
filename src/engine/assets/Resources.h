#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/assets/Archive.h"

namespace engine {

/// The assets that are part of the application, by path without extension: "appConfig-win", "game/targetPoint". They
/// are available before any archive.
class Resources : public zevrin::Singleton<Resources> {
public:
    /// The file in Platform::assetFolder that contains the resources. It is read on first use.
    static constexpr const char* kFileName = "resources";
    /// Entries of this kind are added to the LayoutLibrary. They are not assets.
    static constexpr const char* kSharedLayoutKind = "shared-layout";

    /// Returns nothing when there is no such resource, or when it cannot be decoded, which is logged.
    static Asset Load(std::string_view path, AssetType type);
    template <class T>
    static std::shared_ptr<const T> Load(std::string_view path) {
        return Load(path, AssetType::Of<T>()).template As<T>();
    }

    /// The resources as they are stored.
    static const std::vector<ArchiveEntry>& Entries();

    /// Adds the theme and the shared pieces to the LayoutLibrary, unless they have already been added. Loading any
    /// layout as an asset also does this.
    static void AddSharedLayouts();

private:
    Archive& Opened();

    ArchivePtr archive;
    bool sharedLayoutsAdded = false;
};

}  // namespace engine
