#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

namespace tyrsk {

/// The names of one kind that have arrived, as they came, and the ids that wait to be asked for.
class NameCache {
public:
    /// Keeps a request well inside one packet. The rest waits for the next frame.
    static constexpr size_t kMaxBatch = 2048;

    const std::string* Find(int32_t id) const {
        const auto found = names.find(id);
        return found == names.end() ? nullptr : &found->second;
    }
    void Set(int32_t id, const std::string& name) { names[id] = name; }
    void Queue(int32_t id) { waiting.insert(id); }

    /// Moves the waiting ids into `ids`, whose storage is reused. False when there are none.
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
