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
    /// The file that holds them, in the application's asset folder.
    static constexpr const char* kFileName = "resources";

    /// None when there is no such resource. One that cannot be decoded is logged and gives none.
    static Asset Load(std::string_view path, AssetType type);
    template <class T>
    static std::shared_ptr<const T> Load(std::string_view path) {
        return Load(path, AssetType::Of<T>()).template As<T>();
    }

    /// The paths that begin with `prefix`, in order.
    static std::vector<std::string> Names(std::string_view prefix);

    /// The resources as they are stored.
    static const std::vector<ArchiveEntry>& Entries();

    /// Takes the resources from this archive instead of the application's file.
    static void Use(ArchivePtr archive);

private:
    Archive& Opened();

    ArchivePtr archive;
};

}  // namespace engine
