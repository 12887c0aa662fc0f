#include "pack/OutputTree.h"

#include "Zevrin.CoreModule/Paths.h"
#include "engine/system/Files.h"

namespace pack {

using engine::Files;
using zevrin::Paths::ToNative;

void OutputTree::Put(const std::string& path, std::span<const uint8_t> bytes) {
    paths.insert(path);
    const std::string file = root + "/" + path;
    if (Files::Exists(file) && zevrin::AsText(Files::ReadAllBytes(file)) == zevrin::AsText(bytes)) return;
    Files::WriteAllBytes(file, bytes);
    ++writtenCount;
}

bool OutputTree::TryLink(const std::string& path, const std::string& target) {
    const auto link = ToNative(root + "/" + path), newLink = ToNative(root + "/" + path + ".new");
    const auto relative = ToNative(target).lexically_relative(ToNative(path).parent_path());
    if (!is_symlink(link) || read_symlink(link) != relative) {
        std::error_code refused;
        create_directory_symlink(relative, newLink, refused);
        if (refused) return false;
        Files::Remove(root + "/" + path);
        rename(newLink, link);
    }
    paths.insert(path);
    return true;
}

void OutputTree::RemoveOthersBelow(const std::string& folder) const {
    for (const std::string& path : Files::ListBelow(root + "/" + folder)) {
        if (!paths.contains(folder + "/" + path)) Files::Remove(root + "/" + folder + "/" + path);
    }
}

}  // namespace pack
