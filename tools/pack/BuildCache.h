#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "pack/PackStep.h"

namespace pack {

/// A hash of all texts that have been added.
class Fingerprint {
public:
    Fingerprint& Add(std::string_view text);
    const std::string& Hex() const { return hex; }

private:
    std::string hex;
};

/// Stores results on disk, so that later runs need not repeat slow work. The key is the fingerprint of everything that
/// the result depends on.
class BuildCache {
public:
    using Bytes = std::vector<uint8_t>;

    /// `tool` is the fingerprint of the packer itself. After a change of the packer, the cache ignores all older
    /// results.
    BuildCache(std::string folder, Fingerprint tool) : folder(std::move(folder)), tool(std::move(tool)) {}

    /// Returns the stored result for `inputs`. If there is none, calls `make` and stores its result.
    Bytes Get(const Fingerprint& inputs, const std::function<Bytes()>& make);
    std::vector<Product> GetProducts(const SourceFile& file, PackStep::Run step);

    /// Removes the results that this run has not used.
    void RemoveUnused() const;
    int MadeCount() const { return madeCount; }

private:
    std::string folder;
    Fingerprint tool;
    std::set<std::string> used;
    int madeCount = 0;
};

}  // namespace pack
