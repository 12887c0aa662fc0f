#pragma once

#include "engine/scene/Declare.h"
#include "engine/scene/Tasks.h"
#include "gameCore/home/production/ProductionWidgets.h"

namespace tyrsk {

ENUM_NAMES(BuildTypeEnum, Farmland, LianDan, LianQi, FuLu, ZhenFa, DaZuo, ShengXianTai, HunDunShenDeng, YangHunPing,
           KuangChan, LingHu, LingShouYuan, CangJingGe, HongChenTa, XiaoLvPing, HongChenGe)

/// What a tab of the pocket world shows, at any depth. It hears of buildings while it is shown.
class HDZContentPageBase : public Component, public BuildUpdateListener {
public:
    /// Shows that one of the pages, afresh, and hides the others.
    static void Switch(const std::vector<Ref<HDZContentPageBase>>& pages, int index);

    /// Runs whenever its tab is chosen.
    virtual void RefreshState() = 0;
    void OnUpdated(const BuildPtr&, bool) override {}
    /// The answer to a removal may come when the player has already gone from the map to this window. The pool still
    /// holds the building now.
    void OnRemoved(const BuildPtr& data) override {
        After(0, [this, data] { OnUpdated(data, false); });
    }

    /// Of a page about one kind of building.
    BuildTypeEnum type{};

protected:
    void OnCreate() override;
};

/// The treasure buildings, a tab each.
class HDZTreasurePage : public HDZContentPageBase {
public:
    void RefreshState() override { tabCtr->OnClickTab(0); }
    /// Nothing for a kind that is no treasure.
    void ShowTreasureByTypeID(int32_t typeID);

private:
    DECLARED(HDZTreasurePage);

    void OnCreate() override;

    Ref<HDZFDTabCtr> tabCtr;
    std::vector<Ref<HDZContentPageBase>> builds;
};

/// False, with a tip, for a player who has killed too many to be let in.
bool MayEnterPocketWorld();

}  // namespace tyrsk
