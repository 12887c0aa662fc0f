#pragma once

#include <string>
#include <string_view>

#include "pack/Packer.h"
#include "support/core/TestPaths.h"

namespace support {

/// A test's own content folder. It is packed like the real one:
///
///     TestContent content;
///     content.Write("art/units/1.xml", "<Node/>");
///     content.Install();
class TestContent {
public:
    TestContent();

    /// `path` is relative to the content folder.
    void Write(const std::string& path, std::string_view text) const;
    void Remove(const std::string& path) const;
    /// Copies a file or folder of the real content, such as "theme.xml".
    void CopyFromProject(const std::string& path) const;
    /// Copies everything from a folder that has the same structure as the content folder.
    void CopyFrom(const std::string& source) const;

    pack::PackResult TryPack() const;
    /// Throws if the content has an error.
    void Pack() const;
    /// Packs the content and uses the result as the current runtime's Platform::assetFolder. Call it before any use of
    /// Resources.
    void Install() const;

    std::string Folder() const { return folder / "content"; }
    /// A path in the packer's output, such as "server".
    std::string Output(const std::string& path) const { return folder / ("output/" + path); }
    /// The folder of the manifest, the version file and the archives.
    std::string ArchiveFolder() const;
    /// The file of a packed archive.
    std::string ArchivePath(const std::string& archiveName) const;

private:
    TempFolder folder;
};

}  // namespace support
