#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

namespace tyrsk {

/// The names that the server has sent for roles, for guilds or for stalls, unchanged. Also collects the ids whose names
/// must still be requested.
class NameCache {
public:
    /// The maximum number of ids in one request, so that the request fits into one packet. Later frames request the
    /// other names.
    static constexpr size_t kMaxBatch = 2048;

    const std::string* Find(int32_t id) const {
        const auto found = names.find(id);
        return found == names.end() ? nullptr : &found->second;
    }
    void Set(int32_t id, const std::string& name) { names[id] = name; }
    void Queue(int32_t id) { waiting.insert(id); }

    /// Moves up to kMaxBatch waiting ids into `ids`. Returns false when there are none.
    bool TakeBatch(std::vector<int32_t>& ids) {
        ids.clear();
        while (!waiting.empty() && ids.size() < kMaxBatch) ids.push_back(waiting.extract(waiting.begin()).value());
        return !ids.empty();
    }

    void Clear() {
        names.clear();
        waiting.clear();
    }

private:
    std::unordered_map<int32_t, std::string> names;
    std::set<int32_t> waiting;
};

}  // namespace tyrsk
