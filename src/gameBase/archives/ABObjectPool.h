#pragma once

#include <concepts>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Owner.h"
#include "gameBase/Prelude.h"
#include "gameBase/archives/ABObjectCacheSetting.h"

namespace engine {
class AssetRequest;
class LayoutTemplate;
}  // namespace engine

namespace tyrsk {

class ABObjectCacheNode;

/// Makes objects from the template of an archive ("units/1001", "effects/12") and keeps those given back for reuse.
class ABObjectPool : public Component {
public:
    class ILoadObjectCallback {
    public:
        /// `object` is null when there is nothing to give. True takes it, and the taker moves it to its place. False
        /// declines it, and the pool goes on offering; a new object that is declined must also be given back.
        virtual bool OnLoadFinish(Node* object, const std::string& abName) = 0;

    protected:
        ~ILoadObjectCallback() = default;
    };

    /// As ILoadObjectCallback::OnLoadFinish.
    using Handler = std::function<bool(Node* object, const std::string& abName)>;

    /// Made on first use.
    static ABObjectPool& Instance();

    /// Asks for one object. The answer comes at once when the template is at hand or the archive is not listed, else in
    /// a later frame, and not at all when `owner` has gone by then.
    void Load(const std::string& abName, const Tracked* owner, Handler handler);
    /// For a listener that is also Tracked, such as a component.
    template <std::derived_from<ILoadObjectCallback> Listener>
    void Load(const std::string& abName, Listener* callback) {
        Load(abName, callback, std::bind_front(&ILoadObjectCallback::OnLoadFinish, callback));
    }

    /// Gives an object back; one that the pool did not make is destroyed. Takes null, and is safe during shutdown.
    static void TryRecycleOrDestory(Node* object);
    /// For a handler that does not want what it is offered: `return Decline(object);` gives it back if need be.
    static bool Decline(Node* object);

    /// At a scene change: drops the caches whose priority is above `priority` and trims the others.
    void OptimizeCache(ABObjectCacheRule::Priority priority);
    void DefaultCleanCache() { OptimizeCache(ABObjectCacheRule::Priority::Low); }

    /// The load of an archive's template is over; `request` is null when it failed.
    void OnArchiveAssetLoad(const AssetRequest* request, const std::string& abName);
    /// Logs an error and gives null when the archive has a node already.
    ABObjectCacheNode* AddCacheNode(const std::string& abName, std::shared_ptr<const LayoutTemplate> objectTemplate);
    ABObjectCacheNode* GetCacheNode(const std::string& abName) const;

    ABObjectCacheSetting cacheSetting;

private:
    struct Waiting {
        Owner owner;
        Handler handler;
    };

    void OnCreate() override;
    void InitCacheRoot();
    void AddCallback(const std::string& abName, Waiting callback);

    std::map<std::string, Ref<ABObjectCacheNode>> cacheNodes;
    std::map<std::string, std::vector<Waiting>> callbacks;
    Ref<Node> CacheRoot;  // inactive, which hides and stops everything cached
};

}  // namespace tyrsk
