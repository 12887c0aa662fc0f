/*
 * Shows the family's figures and building counts, and offers the pearl's upgrade and the way into
 * the pocket world. RefreshState redraws the page from the family's data and the building lists,
 * and runs on each building or family update. Coin events only renew the money label. The rows for
 * the building kinds do not listen for anything themselves, so the page must refresh them.
 */
#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/HotFix.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/BuildingInfo.h"
#include "gameCore/data/regions/CoinRegion.h"
#include "gameCore/data/regions/ForceRegion.h"
#include "gameCore/home/pocket/HDZContentPageBase.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {

/// Shows how many buildings of a kind the family has, with a button to build another.
class HDZInfoPageBuildItem : public Component {
public:
    void Refresh() {
        const auto* row = FirstGradeOf(type);
        if (!row) return;
        const bool isField = type == BuildTypeEnum::Farmland;
        // The limit for plots belongs to the family and can differ from one family to another,
        // while the other kinds take theirs from the config row. With 3 plots and an
        // nPlantBuildMax of 12 the label reads "3/12".
        const int32_t limit = isField ? Cache<ForceRegion>().playerForceData()->nPlantBuildMax : row->forcesMaxBuilding;
        icon->SetIconId(row->buildingRes);
        textName->SetText(row->name);
        textNum->SetText(Format("{0}/{1}", BuildsOf(type).size(), limit));
    }

private:
    DECLARED(HDZInfoPageBuildItem);

    void OnClickBtnCreate() { DataPool::Instance().RequestBuildBuilding(static_cast<int32_t>(type)); }

    // No method sets this. It is a FIELD, so each row gets its kind from its component data.
    BuildTypeEnum type{};
    Ref<IconImage> icon;
    Ref<Label> textName, textNum;
};

COMPONENT(HDZInfoPageBuildItem, Component) {
    FIELD(type, icon, textName, textNum);
    HANDLER(OnClickBtnCreate);
}

/// The first page: the chaos pearl, the family's figures, and the button to enter the pocket world.
class HDZInfoPage : public HDZContentPageBase, public CoinRegion::CoinListener, public DataPool::IForceDataListener {
    DECLARED(HDZInfoPage);

    void OnCreate() override {
        // This override replaces the base version, so the base's own setup runs only through this
        // call.
        HDZContentPageBase::OnCreate();
        Cache<CoinRegion>().AddCoinListener(this);
        DataPool::Instance().AddForceDataListener(this);
    }

    void RefreshState() override {
        const dulm::ForceData& force = *Cache<ForceRegion>().playerForceData();
        for (const auto& row : buildItems) row->Refresh();
        textReikiSpace->SetText(std::to_string(force.nReiki));
        textReikiCost->SetText(std::to_string(force.nReikiCost));
        textReikiRecover->SetText(std::to_string(force.nReikiRecover));
        textFieldNum->SetText(Format("{0}/{1}", BuildsOf(BuildTypeEnum::Farmland).size(), force.nPlantBuildMax));
        RefreshLingShi();

        const BuildPtr pearl = DataPool::Instance().GetHunDunZhuBuild();
        const auto* row = pearl ? config::BuildingInfo::Find(pearl->typeId) : nullptr;
        // Without a pearl the button stays visible, because its handler then explains that the
        // pearl is locked. It is hidden only when the pearl's row allows no further upgrade.
        btnLevelup->SetActive(!row || row->isUpgrade > 0);
        if (!row) return;
        const auto grade = static_cast<float>(pearl->typeId % BuildUtil::kIdsPerKind);
        // The minimum of 1 prevents a division by zero if the setting is 0. With 12 grades, a
        // pearl of grade 3 shows 3 * 100 / 12 = 25 percent.
        const auto grades = static_cast<float>(std::max(GAMECFG::Instance().HunDunZhuTotalNum, 1));
        textName->SetText(row->name);
        textPerson->SetText(Format("{0}/{1}", force.actorsCount, row->addPeopleMax));
        textLock->SetText(Format("{0}%", grade * 100 / grades));
    }

    void RefreshLingShi() {
        textLingShiNum->SetText(std::to_string(Cache<CoinRegion>().GetCoinNum(Constants::ECCT_BagBindSilver)));
    }

    // Does not filter by kind, because the page counts several kinds and also shows the pearl.
    void OnUpdated(const BuildPtr&, bool) override { RefreshState(); }
    void OnUpdated(const dulm::ForceData&) override { RefreshState(); }
    void OnRoleCoinDataInited() override { RefreshLingShi(); }
    // Ignores which coin changed and simply reads the one that is shown again.
    void OnRoleCoinChanged(uint8_t, int64_t) override { RefreshLingShi(); }

    void OnClickBtnLevelup() {
        const BuildPtr pearl = DataPool::Instance().GetHunDunZhuBuild();
        pearl ? DataPool::Instance().RequestBuildLevelUp(pearl)
              : MessageBox::Show("当前混沌珠未解锁！", "确认", "取消");
    }

    void OnClickBtnEnter() {
        constexpr int32_t kOwnHome = 0;
        constexpr uint8_t kHomeInstanceKind = 22;
        // Both tests must pass before the script is called, and each one ends the attempt.
        if (!MayEnterPocketWorld()) return;
        if (!Cache<ForceRegion>().HaveHomeModel()) return Tip::Show(StringConfig::GetValue("home_1"));
        // The type and the method are given as strings, so the compiler cannot notice a mismatch.
        // The spelling must stay the same as in the script.
        HotFix::CallType("KethraHotFix.map.MapMgr", "SendEenterFuben", kOwnHome, kHomeInstanceKind);
    }

    Ref<Label> textName, textLock, textPerson, textFieldNum, textLingShiNum;
    Ref<Label> textReikiSpace, textReikiCost, textReikiRecover;
    Ref<Node> btnLevelup;
    std::vector<Ref<HDZInfoPageBuildItem>> buildItems;
};

COMPONENT(HDZInfoPage, HDZContentPageBase) {
    FIELD(textName, textLock, textPerson, textFieldNum, textLingShiNum);
    FIELD(textReikiSpace, textReikiCost, textReikiRecover, btnLevelup, buildItems);
    HANDLER(OnClickBtnLevelup, OnClickBtnEnter);
}

}  // namespace tyrsk
