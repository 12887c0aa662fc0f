#pragma once

#include <initializer_list>
#include <list>
#include <tuple>
#include <unordered_map>
#include <utility>

namespace zevrin {

/// A hash map that iterates in the order of insertion. Its interface is that of the standard maps. Assigning to an
/// existing key keeps its position. Iterators and references stay valid until their entry is erased.
template <class Key, class Value, class Hash = std::hash<Key>>
class OrderedMap {
public:
    using key_type = Key;
    using mapped_type = Value;
    using value_type = std::pair<const Key, Value>;
    using iterator = typename std::list<value_type>::iterator;
    using const_iterator = typename std::list<value_type>::const_iterator;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> entries) {
        for (const auto& [key, value] : entries) try_emplace(key, value);
    }
    OrderedMap(const OrderedMap& other) {
        for (const auto& [key, value] : other) try_emplace(key, value);
    }
    OrderedMap(OrderedMap&&) noexcept = default;
    OrderedMap& operator=(const OrderedMap& other) { return *this = OrderedMap(other); }
    OrderedMap& operator=(OrderedMap&&) noexcept = default;

    iterator begin() { return mEntries.begin(); }
    iterator end() { return mEntries.end(); }
    const_iterator begin() const { return mEntries.begin(); }
    const_iterator end() const { return mEntries.end(); }
    size_t size() const { return mEntries.size(); }
    bool empty() const { return mEntries.empty(); }
    bool contains(const Key& key) const { return mIndex.contains(key); }

    iterator find(const Key& key) {
        const auto found = mIndex.find(key);
        return found == mIndex.end() ? end() : found->second;
    }
    const_iterator find(const Key& key) const {
        const auto found = mIndex.find(key);
        return found == mIndex.end() ? end() : const_iterator(found->second);
    }

    /// The value of the key, or null when the key does not exist.
    Value* Find(const Key& key) {
        const auto found = find(key);
        return found == end() ? nullptr : &found->second;
    }
    const Value* Find(const Key& key) const {
        const auto found = find(key);
        return found == end() ? nullptr : &found->second;
    }

    Value& at(const Key& key) { return mIndex.at(key)->second; }
    const Value& at(const Key& key) const { return mIndex.at(key)->second; }
    Value& operator[](const Key& key) { return try_emplace(key).first->second; }

    template <class... Args>
    std::pair<iterator, bool> try_emplace(const Key& key, Args&&... args) {
        if (const auto found = find(key); found != end()) return {found, false};
        const auto added = mEntries.emplace(end(), std::piecewise_construct, std::forward_as_tuple(key),
                                            std::forward_as_tuple(std::forward<Args>(args)...));
        mIndex.emplace(added->first, added);
        return {added, true};
    }

    std::pair<iterator, bool> insert_or_assign(const Key& key, Value value) {
        const auto found = find(key);
        if (found == end()) return try_emplace(key, std::move(value));
        found->second = std::move(value);
        return {found, false};
    }

    iterator erase(const_iterator position) {
        mIndex.erase(position->first);
        return mEntries.erase(position);
    }
    size_t erase(const Key& key) {
        const auto found = find(key);
        if (found == end()) return 0;
        erase(found);
        return 1;
    }
    void clear() {
        mIndex.clear();
        mEntries.clear();
    }

    bool operator==(const OrderedMap& other) const { return mEntries == other.mEntries; }

private:
    std::list<value_type> mEntries;
    std::unordered_map<Key, iterator, Hash> mIndex;
};

}  // namespace zevrin
