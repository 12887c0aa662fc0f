#pragma once

#include "gameCore/character/disciples/ActorListView.h"
#include "gameCore/home/production/Production.h"
#include "gameCore/home/production/SelectActorView.h"

namespace tyrsk {

bool HasProfessionFor(const BaseRoleSync& role, const config::Forging& recipe);
/// The recipe's first skill, or a higher one that differs from it only in the last digit.
bool HasSkillFor(const BaseRoleSync& role, const config::Forging& recipe);

/// Offers the disciples who may take one worker's place of a building, and asks for the one who is chosen. The open
/// list keeps it, so that the row from which it came may go on to show another building.
class WorkerPicker : public Tracked, public ActorListView::ICallBack, public SelectActorView::ICallback {
public:
    WorkerPicker(const dulm::BuildData& build, int32_t index) : build(build), index(index) {}

    /// Opens the family's list for a building in which anyone may sit, and otherwise the list of workers with their
    /// rates, which needs a product.
    static void Show(const dulm::BuildData& build, int32_t index = 0);
    /// The role 0 sends the worker away.
    static void Assign(int32_t buildId, int32_t roleId, int32_t index = 0);

    void GetShowActorList(ActorListView::Roles& toList, RankType rankType) override;
    /// Unlike the list, it takes in beasts and those who are out fighting.
    int32_t GetActorCount(RankType rankType) override;
    void GetSelectActorList(std::vector<int32_t>& toList) override;
    /// Room for another beside the present worker, whom that one replaces.
    int32_t MaxSupportSelectCount() override { return 2; }
    void OnClicked(const std::shared_ptr<BaseRoleSync>& data) override;
    bool IsWanted() const override { return IsStanding(build.buildId); }

    void GetShowActorList(ActorListView::Roles& toList) override;
    using ActorListView::ICallBack::OnSelectFinishClicked;
    void OnSelectFinishClicked(const BaseRoleSync& roleData) override { Assign(build.buildId, roleData.dwId, index); }

private:
    /// Alive, idle, and of the recipe's profession.
    bool IsFit(const BaseRoleSync& role) const;
    bool IsFitMember(const BaseRoleSync& role, RankType rankType) const;
    bool IsAtHand(const BaseRoleSync& role) const;

    const dulm::BuildData build;
    const int32_t index;
};

}  // namespace tyrsk
