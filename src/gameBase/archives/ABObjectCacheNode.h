#pragma once

#include <memory>
#include <string>

#include "gameBase/archives/ABObjectPool.h"

namespace tyrsk {

/// The object cache of one archive: holds its template, and keeps the returned objects as children of its node.
class ABObjectCacheNode : public Component {
public:
    void Init(std::string abName, ABObjectCacheRule rule, std::shared_ptr<const LayoutTemplate> objectTemplate);

    const ABObjectCacheRule& Rule() const { return rule; }
    bool IsFull() const;

    /// Offers the cached objects to `callback`, the newest first, until it takes one. If it takes none, offers a new
    /// object.
    void Aquire(const ABObjectPool::Handler& callback);
    /// Destroys all but the first `retainedNum` objects.
    void ClearCache(int32_t retainedNum);
    void Optimize() { ClearCache(rule.cacheSize); }

private:
    /// Logs an error and returns null when the object cannot be created.
    Node* MakeObject();
    bool Offer(Node* object, const ABObjectPool::Handler& callback) const;

    std::shared_ptr<const LayoutTemplate> objectTemplate;
    ABObjectCacheRule rule;
    std::string abName;
};

/// Marks an object that was created by the pool.
class ABObject : public Component {
public:
    void Init(ABObjectCacheNode* node) { CacheNode = node; }

    /// Returns the object to its cache. Destroys it instead when the cache is full or no longer exists.
    void OnRecycle();
    /// Makes the object a root node if it is still in the cache.
    void MoveOutFromCacheNode();
    bool IsCached() const;

private:
    Ref<ABObjectCacheNode> CacheNode;
};

}  // namespace tyrsk
