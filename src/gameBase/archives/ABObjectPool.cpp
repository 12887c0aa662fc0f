#include "gameBase/archives/ABObjectPool.h"

#include <ranges>

#include "Zevrin.CoreModule/Guarded.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/assets/Assets.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Node.h"
#include "gameBase/archives/ABManager.h"
#include "gameBase/archives/ABObjectCacheNode.h"
#include "gameBase/tools/SceneInstance.h"
#include "gameConfigs/ConfigsLoader.h"

namespace tyrsk {
namespace {

const ConfigFileReceiver kRulesReceiver(ConfigFile::CacheRules, [](std::string_view text) {
    ABObjectPool::Instance().cacheSetting.LoadConfig(text);
});

}  // namespace

ABObjectPool& ABObjectPool::Instance() {
    if (!SceneInstance<ABObjectPool>::Get()) Node::Create("_ABObjectPool")->Add<ABObjectPool>();
    return *SceneInstance<ABObjectPool>::Get();
}

void ABObjectPool::OnCreate() {
    if (SceneInstance<ABObjectPool>::Get()) {
        Logger::Error("ABPool is Singleton!");
        GetNode()->Destroy();
        return;
    }
    SceneInstance<ABObjectPool>::Set(this);
    GetNode()->KeepAcrossScenes();
    InitCacheRoot();
}

void ABObjectPool::InitCacheRoot() {
    CacheRoot = Node::Create("ABObjectPool.CacheNode", GetNode());
    CacheRoot->SetActive(false);
}

void ABObjectPool::Load(const std::string& abName, const Tracked* owner, Handler handler) {
    if (ABObjectCacheNode* node = GetCacheNode(abName)) return node->Aquire(handler);

    ABManager& archives = ABManager::Instance();
    AddCallback(abName, {Owner(owner), std::move(handler)});
    archives.Load(abName, "", ABLoadType::PoolObjectTemplate);
    // The manager starts no task for an unlisted archive, so call the waiting handlers here.
    if (!archives.ExistAB(abName)) OnArchiveAssetLoad(nullptr, abName);
}

void ABObjectPool::AddCallback(const std::string& abName, Waiting callback) {
    callbacks[abName].push_back(std::move(callback));
}

void ABObjectPool::OnArchiveAssetLoad(const AssetRequest* request, const std::string& abName) {
    Ref<ABObjectCacheNode> node = GetCacheNode(abName);
    if (!node && request) node = AddCacheNode(abName, request->As<LayoutTemplate>());

    // Remove the handlers first: a handler that calls Load again must wait for a new load.
    const auto entry = callbacks.extract(abName);
    if (!entry) return;
    for (const Waiting& waiting : std::views::reverse(entry.mapped())) {
        if (waiting.owner.IsGone()) continue;
        Guarded(entry.key(), [&] {
            if (node) {
                node->Aquire(waiting.handler);
            } else {
                waiting.handler(nullptr, entry.key());
            }
        });
    }
}

ABObjectCacheNode* ABObjectPool::AddCacheNode(const std::string& abName,
                                              std::shared_ptr<const LayoutTemplate> objectTemplate) {
    if (GetCacheNode(abName)) {
        Logger::Error("AddCacheNode [{0}] , error duplicate add!", abName);
        return nullptr;
    }
    auto* node = Node::Create(abName, CacheRoot.Get())->Add<ABObjectCacheNode>();
    node->Init(abName, cacheSetting.GetRule(abName), std::move(objectTemplate));
    cacheNodes[abName] = node;
    return node;
}

ABObjectCacheNode* ABObjectPool::GetCacheNode(const std::string& abName) const {
    const auto found = cacheNodes.find(abName);
    return found == cacheNodes.end() ? nullptr : found->second.Get();
}

void ABObjectPool::TryRecycleOrDestory(Node* object) {
    if (!object || object->IsDestroyed()) return;
    Guarded("ABObjectPool", [object] {
        if (auto* marker = object->Get<ABObject>()) {
            marker->OnRecycle();
        } else {
            object->Destroy();
        }
    });
}

bool ABObjectPool::Decline(Node* object) {
    const ABObject* marker = object ? object->Get<ABObject>() : nullptr;
    if (!marker || !marker->IsCached()) TryRecycleOrDestory(object);
    return false;
}

void ABObjectPool::OptimizeCache(ABObjectCacheRule::Priority priority) {
    std::vector<Ref<ABObjectCacheNode>> dropped;
    for (const auto& [abName, node] : cacheNodes) {
        if (!node) continue;
        if (node->Rule().priority > priority) {
            dropped.push_back(node);
        } else {
            node->Optimize();
        }
    }
    for (const Ref<ABObjectCacheNode>& node : std::views::reverse(dropped)) {
        if (node) node->GetNode()->Destroy();
    }
    std::erase_if(cacheNodes, [](const auto& entry) { return !entry.second; });

    Assets::ReleaseUnused();
    if (ABManager::HadInstance()) ABManager::Instance().ResetNeedUnloadUnusedNum();
}

}  // namespace tyrsk
