#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace tyrsk {

/// Sets how many objects are cached for archives whose names begin with `abNameMatch`. The field names are the keys in
/// the configuration file "ABOCRCFG".
struct ABObjectCacheRule {
    /// ABObjectPool::OptimizeCache(priority) removes the caches with a higher priority than its argument.
    enum class Priority : int32_t { Low = 100, Medium = 1000, High = 10000 };

    static const ABObjectCacheRule Default;

    std::string abNameMatch;
    Priority priority = Priority::Low;
    uint16_t cacheSize = 5;

    bool IsMatch(std::string_view abName) const { return abName.starts_with(abNameMatch); }
};

struct ABObjectCacheSetting {
    std::vector<ABObjectCacheRule> rules;

    /// Ignores an empty text. Logs an error and changes nothing when the text is not valid.
    void LoadConfig(std::string_view text);
    /// Returns the first rule that matches `abName`, or the default rule.
    const ABObjectCacheRule& GetRule(std::string_view abName) const;
};

}  // namespace tyrsk
