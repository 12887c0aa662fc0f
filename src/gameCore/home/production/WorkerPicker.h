#pragma once

#include "gameCore/character/disciples/ActorListView.h"
#include "gameCore/home/production/Production.h"
#include "gameCore/home/production/SelectActorView.h"

namespace tyrsk {

bool HasProfessionFor(const BaseRoleSync& role, const config::Forging& recipe);
/// Whether the role has the recipe's first skill, or a higher one whose id differs only in the last digit. Returns true
/// when the recipe needs no skill.
bool HasSkillFor(const BaseRoleSync& role, const config::Forging& recipe);

/// Offers the family members who can take one worker's place in a building, and sends the player's choice to the
/// server. The window that lists the members owns this object. So the choice still applies to this building if the row
/// that the player clicked shows another building meanwhile.
class WorkerPicker : public Tracked, public ActorListView::ICallBack, public SelectActorView::ICallback {
public:
    WorkerPicker(const dulm::BuildData& build, int32_t index) : build(build), index(index) {}

    /// Opens ActorListView for a building in which every disciple may sit. Otherwise opens SelectActorView, which shows
    /// the workers' rates and therefore needs a product.
    static void Show(const dulm::BuildData& build, int32_t index = 0);
    /// `roleId` 0 removes the worker.
    static void Assign(int32_t buildId, int32_t roleId, int32_t index = 0);

    void GetShowActorList(ActorListView::Roles& toList, RankType rankType) override;
    /// Also counts beasts and fighting disciples, unlike the list.
    int32_t GetActorCount(RankType rankType) override;
    void GetSelectActorList(std::vector<int32_t>& toList) override;
    /// Allows a second selection beside the present worker, whom the new one replaces.
    int32_t MaxSupportSelectCount() override { return 2; }
    void OnClicked(const std::shared_ptr<BaseRoleSync>& data) override;
    bool IsWanted() const override { return BuildingExists(build.buildId); }

    void GetShowActorList(ActorListView::Roles& toList) override;
    using ActorListView::ICallBack::OnSelectFinishClicked;
    void OnSelectFinishClicked(const BaseRoleSync& roleData) override { Assign(build.buildId, roleData.dwId, index); }

private:
    /// Whether the role is alive, idle, and has the recipe's profession.
    bool IsFit(const BaseRoleSync& role) const;
    bool IsFitMember(const BaseRoleSync& role, RankType rankType) const;
    bool IsAvailable(const BaseRoleSync& role) const;

    const dulm::BuildData build;
    const int32_t index;
};

}  // namespace tyrsk
