#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "Zevrin.CoreModule/OrderedMap.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/NameCache.h"
#include "gameProtocal/tyrsk/Explore.h"
#include "gameProtocal/tyrsk/Names.h"
#include "gameProtocal/tyrsk/Stall.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"

namespace tyrsk {

class GameItemGrid;
class NetManager;
struct NET_SIS_chat_item;
namespace dulm {
struct S2C_InitProduceInfo;
}
namespace pet {
struct tagPetInfo;
}

/// What the client knows of things other than the player's own state, which is DataCache's. It outlasts the
/// cross-server hop. Listeners are told from the last registered to the first.
class DataPool : public Singleton<DataPool>, public Tracked {
public:
    /// An update replaces the record: whoever keeps one takes the new one in OnUpdated.
    using BuildPtr = std::shared_ptr<dulm::BuildData>;
    /// The player's own is the record that DataCache holds.
    using ForcePtr = std::shared_ptr<dulm::ForceData>;

    class RoleNameListener {
    public:
        virtual void OnRoleNameUpdated(int32_t roleId, const std::string& nameStr) = 0;

    protected:
        ~RoleNameListener() = default;
    };

    class IBuildDataListener {
    public:
        virtual void OnUpdated(const BuildPtr& data, bool add) = 0;
        virtual void OnChangePosition(const BuildPtr& data) = 0;
        /// The pool still holds the building.
        virtual void OnRemoved(const BuildPtr& data) = 0;

    protected:
        ~IBuildDataListener() = default;
    };

    class IForceDataListener {
    public:
        virtual void OnUpdated(const dulm::ForceData& data) = 0;

    protected:
        ~IForceDataListener() = default;
    };

    class ExploreListener {
    public:
        virtual void OnExploreInit() = 0;
        virtual void OnExploreUpdated() = 0;

    protected:
        ~ExploreListener() = default;
    };

    struct ProduceDegreeInfo {
        int32_t produceId = 0;
        int32_t num = 0;
        /// An index into GAMECFG's ProduceProficiencyLv.
        int32_t degreeLv = 0;
    };

    /// Before entering a server: forgets names, forces, buildings, proficiency and what chat links point at. The
    /// listeners and the explore map stay.
    static void ClearInstance();

    // Names. Asking is cheap enough for every draw: an unknown name gives null and joins the frame's one request of its
    // kind. The role and guild ids 0 and -1 are never requested.

    const std::string* RequestRoleName(int32_t roleId);
    const std::string* RequestGuildName(int32_t guildId);
    const std::string* RequestStallName(int32_t roleId);
    /// Asks for a known name too, since a role's next stall may have another.
    const std::string* RequestNextStallName(int32_t roleId);
    const std::string* TryGetRoleName(int32_t roleId) const { return roleNameCache.Find(roleId); }
    /// For a text that is written once: `tell` gets the name when it is known, or nothing after a while without one.
    void TellRoleName(int32_t roleId, std::function<void(const std::string&)> tell);
    const std::string* TryGetGuildName(int32_t guildId) const { return guildNameCache.Find(guildId); }
    void SetRoleName(int32_t roleId, const std::string& name);
    void SetGuildName(int32_t guildId, const std::string& name) { guildNameCache.Set(guildId, name); }
    void SetStallName(int32_t roleId, const std::string& name) { stallNameCache.Set(roleId, name); }
    /// Sends the three batches. It runs by itself in every connected frame.
    void RequestUpdatePool();
    void SendRequestRoleName();
    void SendRequestStallName();
    void SendRequestGuildName();
    void ClearRoleNameCache() { roleNameCache.Clear(); }
    void ClearGuildNameCache() { guildNameCache.Clear(); }
    void ClearStallNameCache() { stallNameCache.Clear(); }
    void AddRoleNameListener(RoleNameListener* listener) { roleNameListeners.Add(listener); }
    void RemoveRoleNameListener(RoleNameListener* listener) { roleNameListeners.Remove(listener); }

    // Buildings. A `typeId` is the kind times 1000 plus the grade.

    static constexpr int32_t kGradesPerKind = 1000;

    /// Also keeps the `builds` of its force current.
    void AddOrUpdateBuildData(const dulm::BuildData& data);
    /// Buildings that the force no longer lists stay.
    void AddForceBuildData(const dulm::ForceData& data);
    void RemoveBuildData(int32_t id);
    void ChangeBuildPosition(int32_t buildId, float x, float z);
    /// The home of the team's leader, numbered by position and of force -1. Ignored while the home is the player's own.
    void SetOtherRoleBuilding(std::span<const dulm::SRemoteBuild> sRemoteBuild);
    /// Appends to the `builds` of its force alone.
    void AddForceBuild(const dulm::BuildData& buildData);
    BuildPtr TryGetBuildData(int32_t id) const;
    /// The live list of a kind: the reference stays good and later updates show in it.
    const std::vector<BuildPtr>& TryGetBuildsByType(int32_t typeID) { return buildsType[typeID]; }
    BuildPtr GetHunDunZhuBuild();
    /// A role's work state is the kind of building that it works in.
    BuildPtr GetBuildByRoleWorked(int32_t roleId, int32_t workState);
    const OrderedMap<int32_t, BuildPtr>& GetBuildMap() const { return buildCache; }
    void ClearBuildDataCache();
    /// Asks the player first.
    void RequestBuildLevelUp(const BuildPtr& buildData);
    /// `type` is a kind or a `typeId`.
    void RequestBuildBuilding(int32_t type);
    void OnBuildAnswered();
    void AddBuildDataListener(IBuildDataListener* listener) { BuildDataListeners.Add(listener); }
    void RemoveBuildDataListener(IBuildDataListener* listener) { BuildDataListeners.Remove(listener); }

    // Forces

    void AddOrUpdateForceData(ForcePtr data);
    /// Stores the record only in the place of an older one; the listeners hear of it either way.
    void UpdateForceData(ForcePtr data);
    void ClearForceDataCache() { forceCache.clear(); }
    void AddForceDataListener(IForceDataListener* listener) { forceDataListeners.Add(listener); }
    void RemoveForceDataListener(IForceDataListener* listener) { forceDataListeners.Remove(listener); }

    // The explore map

    void SetExplore(const NET_S2C_InitExploreReward& explore);
    /// Ignored while there is no map.
    void AddOrUpdateExploreInfo(std::span<const ExploreRewardSync> sInfo);
    void RequestExplore(uint8_t x, uint8_t y, int16_t rewardType, int32_t index);
    void ClearExploreCache() { exploreCache.reset(); }
    void AddExploreListener(ExploreListener* listener) { exploreListeners.Add(listener); }
    void RemoveExploreListener(ExploreListener* listener) { exploreListeners.Remove(listener); }

    std::optional<NET_S2C_InitExploreReward> exploreCache;

    // What chat links point at. Only the latest records are kept.

    void AddItem(const NET_SIS_chat_item& data);
    std::shared_ptr<GameItemGrid> TryGet(int64_t itemId) const;
    std::shared_ptr<pet::tagPetInfo> TryGetPet(int32_t petId) const;

    // Production proficiency

    /// Once a minute at most.
    void RequestProduceDegreeInfo();
    void UpdateProduceDegree(const dulm::S2C_InitProduceInfo& recv);
    const ProduceDegreeInfo* GetRoleDegree(int32_t roleId, int32_t produceId) const;
    int32_t GetRoleDegreeLv(int32_t roleId, int32_t produceId) const;
    void ClearDegreeCache();

private:
    const std::string* FindOrQueue(NameCache& cache, int32_t id);
    void Queue(NameCache& cache, int32_t id);
    void IndexBuild(const dulm::BuildData& data);
    /// Null when the force is unknown.
    std::vector<dulm::BuildData>* BuildsOfForce(int32_t forceId);
    void CopyIntoForce(const dulm::BuildData& data);

    NameCache roleNameCache;
    NameCache guildNameCache;
    NameCache stallNameCache;
    NET_SIC_role_set_some_name role_name_req;
    NET_SIC_get_guild_name guild_name_req;
    NET_SIC_stall_get_title role_stall_name_req;
    /// The manager whose frames send the batches.
    Ref<NetManager> sender;

    OrderedMap<int32_t, BuildPtr> buildCache;
    std::map<int32_t, std::vector<BuildPtr>> buildsType;
    std::map<int32_t, BuildPtr> otherRoleBuildCache;
    /// The type and the place in its rows of each building that has been asked for and not answered.
    std::deque<std::pair<int32_t, int32_t>> askedBuilds;
    std::map<int32_t, ForcePtr> forceCache;

    OrderedMap<int64_t, std::shared_ptr<GameItemGrid>> itemCache;
    OrderedMap<int32_t, std::shared_ptr<pet::tagPetInfo>> petCache;

    /// By role and production.
    std::map<std::pair<int32_t, int32_t>, ProduceDegreeInfo> produceDegree;
    std::optional<double> reqDegreeTime;

    ListenerList<RoleNameListener> roleNameListeners;
    ListenerList<IBuildDataListener> BuildDataListeners;
    ListenerList<IForceDataListener> forceDataListeners;
    ListenerList<ExploreListener> exploreListeners;
};

}  // namespace tyrsk
