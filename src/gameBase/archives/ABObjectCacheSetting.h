#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace tyrsk {

/// How many objects the archives with a certain prefix may keep. The field names are the keys of "ABOCRCFG".
struct ABObjectCacheRule {
    /// A cache above the priority of a clean-up is dropped by it.
    enum class Priority : int32_t { Low = 100, Medium = 1000, High = 10000 };

    static const ABObjectCacheRule Default;

    std::string abNameMatch;
    Priority priority = Priority::Low;
    uint16_t cacheSize = 5;

    bool IsMatch(std::string_view abName) const { return abName.starts_with(abNameMatch); }
};

struct ABObjectCacheSetting {
    std::vector<ABObjectCacheRule> rules;

    /// An empty text changes nothing; nor does a malformed one, which is logged.
    void LoadConfig(std::string_view text);
    /// The first rule that matches, or the default.
    const ABObjectCacheRule& GetRule(std::string_view abName) const;
};

}  // namespace tyrsk
