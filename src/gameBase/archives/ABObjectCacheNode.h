#pragma once

#include <memory>
#include <string>

#include "gameBase/archives/ABObjectPool.h"

namespace tyrsk {

/// The cache of one archive: its template, and as the children of its node the objects that were given back.
class ABObjectCacheNode : public Component {
public:
    void Init(std::string abName, ABObjectCacheRule rule, std::shared_ptr<const LayoutTemplate> objectTemplate);

    const ABObjectCacheRule& Rule() const { return rule; }
    bool IsFull() const;

    /// Offers the cached objects, the newest first, and then a new one, until one is taken.
    void Aquire(const ABObjectPool::Handler& callback);
    /// Destroys all but the first `retainedNum` objects.
    void ClearCache(int32_t retainedNum);
    void Optimize() { ClearCache(rule.cacheSize); }

private:
    /// Null, with an error in the log, when it cannot be made.
    Node* MakeObject();
    bool Offer(Node* object, const ABObjectPool::Handler& callback) const;

    std::shared_ptr<const LayoutTemplate> objectTemplate;
    ABObjectCacheRule rule;
    std::string abName;
};

/// Marks an object that the pool has made.
class ABObject : public Component {
public:
    void Init(ABObjectCacheNode* node) { CacheNode = node; }

    /// Puts the object into its cache, or destroys it when that is gone or full.
    void OnRecycle();
    /// Makes the object a root unless its taker has moved it already.
    void MoveOutFromCacheNode();
    bool IsCached() const;

private:
    Ref<ABObjectCacheNode> CacheNode;
};

}  // namespace tyrsk
