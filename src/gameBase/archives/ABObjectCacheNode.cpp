#include "gameBase/archives/ABObjectCacheNode.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Node.h"

namespace tyrsk {

void ABObjectCacheNode::Init(std::string archive, ABObjectCacheRule cacheRule,
                             std::shared_ptr<const LayoutTemplate> layout) {
    abName = std::move(archive);
    rule = std::move(cacheRule);
    objectTemplate = std::move(layout);
}

bool ABObjectCacheNode::IsFull() const {
    return GetNode()->ChildCount() >= rule.cacheSize;
}

void ABObjectCacheNode::Aquire(const ABObjectPool::Handler& callback) {
    const Node* cache = GetNode();
    // The callback may take or destroy any number of children, so limit the index again.
    for (int i = cache->ChildCount() - 1; i >= 0; i = std::min(i, cache->ChildCount()) - 1) {
        Node* child = cache->Child(i);
        if (!child->Get<ABObject>()) {
            child->Destroy();
        } else if (Offer(child, callback)) {
            return;
        }
    }

    if (Node* object = MakeObject()) {
        Offer(object, callback);
    } else {
        callback(nullptr, abName);
    }
}

Node* ABObjectCacheNode::MakeObject() {
    if (!objectTemplate) {
        Logger::Error("ab[{0}] holds no template!", abName);
        return nullptr;
    }
    try {
        Node* object = objectTemplate->Instantiate();
        object->Add<ABObject>()->Init(this);
        return object;
    } catch (const std::exception& error) {
        Logger::Error(error);
        return nullptr;
    }
}

bool ABObjectCacheNode::Offer(Node* object, const ABObjectPool::Handler& callback) const {
    const Ref<ABObject> marker = object->Get<ABObject>();
    if (!callback(object, abName)) return false;
    if (marker) marker->MoveOutFromCacheNode();
    return true;
}

void ABObjectCacheNode::ClearCache(int32_t retainedNum) {
    const Node* cache = GetNode();
    while (cache->ChildCount() > std::max(retainedNum, 0)) cache->Child(cache->ChildCount() - 1)->Destroy();
}

bool ABObject::IsCached() const {
    return CacheNode && GetNode()->Parent() == CacheNode->GetNode();
}

void ABObject::OnRecycle() {
    Node* object = GetNode();
    if (!CacheNode || CacheNode->IsFull()) {
        object->Destroy();
    } else if (IsCached()) {
        Logger::Error("duplicate recycle : {0}, destroy!", object->Name());
        object->Destroy();
    } else {
        object->SetParent(CacheNode->GetNode());
    }
}

void ABObject::MoveOutFromCacheNode() {
    if (IsCached()) GetNode()->SetParent(nullptr);
}

}  // namespace tyrsk
