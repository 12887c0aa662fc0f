#pragma once

#include "engine/scene/Declare.h"
#include "engine/scene/Tasks.h"
#include "gameCore/home/production/ProductionWidgets.h"

namespace tyrsk {

ENUM_NAMES(BuildTypeEnum, Farmland, LianDan, LianQi, FuLu, ZhenFa, DaZuo, ShengXianTai, HunDunShenDeng, YangHunPing,
           KuangChan, LingHu, LingShouYuan, CangJingGe, HongChenTa, XiaoLvPing, HongChenGe)

/// A page of the pocket world's window, or a page inside such a page. It listens to changes of buildings while it is
/// shown.
class HDZContentPageBase : public Component, public BuildUpdateListener {
public:
    /// Shows and refreshes the page `index`, and hides the others.
    static void Switch(const std::vector<Ref<HDZContentPageBase>>& pages, int index);

    /// Updates the page. Called when the page's tab is selected.
    virtual void RefreshState() = 0;
    void OnUpdated(const BuildPtr&, bool) override {}
    /// Updates the page after this call, because DataPool still contains the building during the call.
    void OnRemoved(const BuildPtr& data) override {
        After(0, [this, data] { OnUpdated(data, false); });
    }

    /// The kind of the page's buildings, if it shows only one kind.
    BuildTypeEnum type{};

protected:
    void OnCreate() override;
};

/// The treasure buildings, with one tab for each.
class HDZTreasurePage : public HDZContentPageBase {
public:
    void RefreshState() override { tabCtr->OnClickTab(0); }
    /// Does nothing when the kind is not a treasure building.
    void ShowTreasureByTypeID(int32_t typeID);

private:
    DECLARED(HDZTreasurePage);

    void OnCreate() override;

    Ref<HDZFDTabCtr> tabCtr;
    std::vector<Ref<HDZContentPageBase>> builds;
};

/// Returns false, and shows a tip, when the player's PK value is too high to enter. Also returns false outside a map.
bool MayEnterPocketWorld();

}  // namespace tyrsk
