#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The address of an asset in content and code: "archive:asset", or "archive" for the asset named like it. In a layout
/// it is written after an "@".
struct AssetReference {
    static constexpr char kMark = '@';

    std::string_view archive;
    std::string_view asset;

    /// The views point into `text`, which may begin with the mark.
    static AssetReference Parse(std::string_view text);
};

/// Whether the text is a path of letters, digits, "_", "-" and "." that stays below its root.
bool IsValidArchiveName(std::string_view name);

/// The asset that an archive is named after: "ui/gameui" gives "gameui".
std::string_view DefaultAssetName(std::string_view archiveName);

/// The form in which asset names are compared: ASCII letters in lower case.
std::string FoldAssetName(std::string_view name);

}  // namespace engine
