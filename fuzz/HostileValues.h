#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/DataCore/DataObject.h"
#include "Zevrin.CoreModule/Network/Packet.h"
#include "Zevrin.CoreModule/Random.h"

namespace fuzz {

/// Makes well-formed messages with hostile values. Pure noise would stop at the first look-up of an id, so it learns
/// from the real traffic which ids, serials and places mean something, and mixes those with the extremes.
class HostileValues {
public:
    void Learn(const zevrin::Packet& packet);
    /// Offers a number to every field whose name contains the fragment.
    void Suggest(const std::string& fragment, int64_t value) { suggested[fragment].push_back(value); }

    /// The same seed gives the same message: either a real one with a few fields spoilt, or one made from nothing.
    std::shared_ptr<void> Make(const zevrin::TypeInfo& type, uint64_t seed);

private:
    void Learn(const zevrin::TypeInfo& type, const void* value, std::string_view field);
    /// Each number is replaced with the chance of one in `rarity`.
    void Spoil(const zevrin::TypeInfo& type, void* value, std::string_view field, int rarity);
    void SpoilText(const zevrin::TypeInfo& type, void* value);
    int64_t Integer(std::string_view field);
    double Float();

    template <class Range>
    auto AnyOf(const Range& range) {
        return range[static_cast<size_t>(random.Next(static_cast<int32_t>(std::size(range))))];
    }

    std::map<const zevrin::TypeInfo*, std::vector<std::shared_ptr<void>>> examples;
    std::map<std::string_view, std::vector<int64_t>> byField;
    std::map<std::string, std::vector<int64_t>> suggested;
    /// Numbers too large to be anything but an id or a serial.
    std::vector<int64_t> ids{1};
    zevrin::Random random{0};
};

}  // namespace fuzz
