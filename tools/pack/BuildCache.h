#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "pack/PackStep.h"

namespace pack {

/// A digest of the texts added to it.
class Fingerprint {
public:
    Fingerprint& Add(std::string_view text);
    const std::string& Hex() const { return hex; }

private:
    std::string hex;
};

/// Keeps the results of slow work between runs, under the fingerprint of everything that went into them.
class BuildCache {
public:
    using Bytes = std::vector<uint8_t>;

    /// `tool` stands for the packer itself: when that changes, nothing is found.
    BuildCache(std::string folder, Fingerprint tool) : folder(std::move(folder)), tool(std::move(tool)) {}

    /// The kept result, or else that of `make`, which is kept.
    Bytes Get(const Fingerprint& inputs, const std::function<Bytes()>& make);
    std::vector<Product> GetProducts(const SourceFile& file, PackStep::Run step);

    /// Removes the results that this run has not asked for.
    void RemoveUnused() const;
    int MadeCount() const { return madeCount; }

private:
    std::string folder;
    Fingerprint tool;
    std::set<std::string> used;
    int madeCount = 0;
};

}  // namespace pack
