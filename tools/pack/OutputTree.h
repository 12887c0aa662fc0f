#pragma once

#include <cstdint>
#include <set>
#include <span>
#include <string>

namespace pack {

/// Brings a folder to the state that a run describes, touching only what differs.
class OutputTree {
public:
    explicit OutputTree(std::string root) : root(std::move(root)) {}

    void Put(const std::string& path, std::span<const uint8_t> bytes);
    /// Makes `path` a symbolic link to `target`; both start from the root.
    void Link(const std::string& path, const std::string& target);
    /// Removes whatever lies below `folder` and has not been put or linked.
    void RemoveOthersBelow(const std::string& folder) const;

    const std::set<std::string>& Paths() const { return paths; }
    int WrittenCount() const { return writtenCount; }

private:
    std::string root;
    std::set<std::string> paths;
    int writtenCount = 0;
};

}  // namespace pack
