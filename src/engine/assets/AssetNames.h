#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The address of an asset in content and code: "archive:asset", or "archive" for the asset named like the last part of
/// the archive's name. In a layout it follows an "@".
struct AssetReference {
    static constexpr char kMark = '@';

    std::string_view archive;
    std::string_view asset;

    /// `text` may begin with kMark. The result refers to the characters of `text`, without copying them.
    static AssetReference Parse(std::string_view text);
};

/// Whether the text is a path of letters, digits, "_", "-" and "." that cannot lead outside its root folder.
bool IsValidArchiveName(std::string_view name);

/// Returns the name of the asset that an archive is named after: "gameui" for "ui/gameui".
std::string_view DefaultAssetName(std::string_view archiveName);

/// Converts ASCII letters to lower case, for comparing asset names.
std::string FoldAssetName(std::string_view name);

}  // namespace engine
