#include "pack/OutputTree.h"

#include <algorithm>
#include <filesystem>
#include <vector>

#include "engine/system/Files.h"

namespace pack {

namespace fs = std::filesystem;
using engine::Files;

void OutputTree::Put(const std::string& path, std::span<const uint8_t> bytes) {
    paths.insert(path);
    const std::string file = root + "/" + path;
    if (Files::Exists(file) && zevrin::AsText(Files::ReadAllBytes(file)) == zevrin::AsText(bytes)) return;
    Files::WriteAllBytes(file, bytes);
    ++writtenCount;
}

void OutputTree::Link(const std::string& path, const std::string& target) {
    paths.insert(path);
    const fs::path link = fs::path(root) / path;
    const fs::path relative = fs::path(target).lexically_relative(fs::path(path).parent_path());
    if (fs::is_symlink(link) && fs::read_symlink(link) == relative) return;
    fs::remove_all(link);
    fs::create_directories(link.parent_path());
    fs::create_directory_symlink(relative, link);
}

void OutputTree::RemoveOthersBelow(const std::string& folder) const {
    std::vector<fs::path> stale;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(fs::path(root) / folder)) {
        const bool isFolder = entry.is_directory() && !entry.is_symlink();
        if (!isFolder && !paths.contains(entry.path().lexically_relative(root))) stale.push_back(entry.path());
    }
    for (const fs::path& path : stale) fs::remove(path);
}

}  // namespace pack
