#pragma once

#include <string>

namespace support {

/// A path inside the checkout, such as SourcePath("content/theme.xml").
std::string SourcePath(const std::string& relative);

/// A path inside the build folder of the running program's configuration, such as build/check.
std::string BuildPath(const std::string& relative);

/// Copies a file, or a folder with all its content. The folder that will contain `to` must exist.
void CopyTree(const std::string& from, const std::string& to);

/// A new, empty folder. The destructor removes it with all its content.
class TempFolder {
public:
    TempFolder();
    ~TempFolder();
    TempFolder(const TempFolder&) = delete;
    TempFolder& operator=(const TempFolder&) = delete;

    const std::string& Path() const { return path; }
    std::string operator/(const std::string& relative) const { return path + "/" + relative; }

private:
    std::string path;
};

}  // namespace support
