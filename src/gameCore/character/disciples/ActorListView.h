#pragma once

#include <memory>
#include <vector>

#include "gameCore/data/ActorRankUtil.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Dropdown;
}

namespace tyrsk {

class CustomGridView;
class ForceAttrLabel;
class TabView;

/// The roles of the player's family, by realm. With a callback it is the window in which other features have roles
/// chosen.
class ActorListView : public GameView, public RoleRegion::RoleDataListener {
public:
    using Roles = std::vector<std::shared_ptr<BaseRoleSync>>;

    /// Tracked too, as every component is.
    class ICallBack {
    public:
        /// `toList` comes empty.
        virtual void GetShowActorList(Roles& toList, RankType rankType) = 0;
        /// The window itself counts what GetShowActorList gives.
        virtual int32_t GetActorCount(RankType /*rankType*/) { return 0; }
        /// Adds the ids that start out chosen.
        virtual void GetSelectActorList(std::vector<int32_t>& /*toList*/) {}
        /// Null when a role was un-chosen. The window stays open.
        virtual void OnClicked(const std::shared_ptr<BaseRoleSync>& data) = 0;
        /// With 0 the rows ignore clicks.
        virtual int32_t MaxSupportSelectCount() { return 1; }
        /// For a layout with a finishing button; this one has none.
        virtual void OnSelectFinishClicked(ActorListView* /*alv*/) {}
        /// False once that for which it chooses has gone, which closes the window.
        virtual bool IsWanted() const { return true; }

    protected:
        ~ICallBack() = default;
    };

    /// Without a callback, the plain list.
    static void Show(ICallBack* callback = nullptr);
    /// For a callback that the window is to keep alive.
    static void Show(std::shared_ptr<ICallBack> callback);

    /// Builds all anew, for the rank that is shown.
    void Refresh();
    bool IsSelected(int32_t roleId) const;
    void OnRowClicked(std::shared_ptr<BaseRoleSync> role);

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override;

    void OnRoleAttChanged(int32_t dwId, int32_t, int32_t) override { UpdateActorInfo(dwId); }
    void OnRoleExpChanged(int32_t dwId) override { UpdateActorInfo(dwId); }
    /// The role may be of another rank now.
    void OnRoleLevelChanged(int32_t) override { ListAnew(); }
    void OnRoleStateChanged(int32_t dwId) override { UpdateActorInfo(dwId); }
    void OnRoleSpecialStateChanged(int32_t dwId) override { UpdateActorInfo(dwId); }
    void OnRoleAvatarChanged(int32_t dwId) override { UpdateActorInfo(dwId); }
    void OnRoleDataUpdate(int32_t dwId) override { UpdateActorInfo(dwId); }
    void OnRoleDataRemove(int32_t dwId) override { RemoveActor(dwId); }

private:
    DECLARED(ActorListView);

    void OnCreate() override;
    void OnRankChanged();
    void RefreshUI(RankType rank);
    /// Keeps the choice, which Refresh begins again.
    void ListAnew();
    Roles RolesOf(RankType rank) const;
    static Roles ClassifyData(RankType nRank);
    void OnFilterValueChange(int index);
    void RefreshCounts();
    int32_t GetActorCount(RankType rank) const;
    void UpdateActorInfo(int32_t id);
    void RemoveActor(int32_t id);

    Ref<CustomGridView> ui_ActorGrid;
    /// The first tab is for all ranks.
    Ref<TabView> ui_ActorRank;
    /// By the number of spirit roots.
    Ref<Dropdown> ui_Filter;
    std::vector<Ref<ForceAttrLabel>> uiForceAttrLabels;

    Roles actors;
    /// Those of `actors` that pass the filter, in the order of the rows.
    Roles filterActors;
    std::vector<int32_t> selectedActors;
    Ref<ICallBack> callback;
    std::shared_ptr<ICallBack> keptCallback;
    RankType rankType = RankType::All;
};

}  // namespace tyrsk
