/*
 * Runs the farmland page: numbered pages of plot slots, a dialog for a new plot, a dialog for an
 * existing one, and a joint upgrade of the plots on the page. ShowPage hands the buildings of the
 * current page to the slots, and a click or the joint upgrade reads them back from there. The
 * buttons only send requests and change no building here. The page redraws when OnUpdated reports
 * a building of its own kind, so the player sees the result of a request after that call.
 */
#include "Zevrin.CoreModule/Existing.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/OrderedMap.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/BuildingInfo.h"
#include "gameConfigs/tables/Forging.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/regions/CoinRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/home/pocket/HDZContentPageBase.h"
#include "gameCore/home/pocket/HDZFarmlandDragBlock.h"
#include "gameCore/home/pocket/HDZFarmlandItem.h"
#include "gameCore/home/pocket/HDZLianDanDialog.h"
#include "gameCore/home/production/ProduceItemCallback.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/dulm/Home.h"

namespace tyrsk {
namespace {

void RequestFarmland() {
    DataPool::Instance().RequestBuildBuilding(static_cast<int32_t>(BuildTypeEnum::Farmland));
}

/// Upgrades several plots together.
class PlotsUpgrade {
public:
    // Sums the needs of the plots per item, so that Request compares the whole price with what the
    // player owns. Two plots that each need 3 of the same item give one entry of 6, and a player
    // with 4 is refused, although 4 would do for either plot alone.
    void Add(const BuildPtr& plot) {
        const auto* row = config::BuildingInfo::Find(plot->typeId);
        // A plot of the top grade would only raise the price, and the server would refuse its upgrade.
        if (!row || row->isUpgrade <= 0) return;
        plots.push_back(plot);
        money += row->upgradeMoney;
        for (const ItemNeed& need : ItemNeeds(row->needItem2, row->needItemNum2)) items[need.tmplId] += need.count;
    }

    bool IsEmpty() const { return plots.empty(); }

    // Puts one "name x count" entry for each item before the money. An item without a template is
    // left out of the text, but Request still checks its count.
    std::string Question() const {
        std::string text = "当前页全部灵田升级需要消耗：\n";
        for (const auto& [id, count] : items) {
            if (const auto* item = config::ItemTmpl::Find(id)) AppendFormat(text, "{0}x{1}、", item->name, count);
        }
        return text + Format("灵石x{0}，\n", money) + "是否确认？";
    }

    /// Requests the upgrades, unless the player lacks money or items. Stops at the first plot whose next grade is too
    /// high for the player's level.
    void Request() const {
        constexpr int32_t kGradesPerRealm = 4, kLevelsPerRealm = 10;
        // Both totals are checked before the first message goes out, so a shortage sends no
        // upgrade at all.
        if (Cache<CoinRegion>().GetCoinNum(Constants::ECCT_BagBindSilver) < money) return Tip::Show("绑定灵石不足");
        for (const auto& [id, count] : items) {
            if (ItemNeed{id, count}.IsShort()) return Tip::Show("物品不足");
        }
        for (const BuildPtr& plot : plots) {
            const int32_t grade = plot->typeId % BuildUtil::kIdsPerKind;
            // The integer division comes first, so the needed level rises in steps of four grades.
            // Grade 7 gives 7 / 4 * 10 = 10 and passes from level 11, while grade 8 gives 20 and
            // passes from level 21. The plots before the one that fails have already been sent.
            if (grade / kGradesPerRealm * kLevelsPerRealm >= Cache<RoleRegion>().playerRoleLevel())
                return Tip::Show(StringConfig::GetValue("BuildUpLevelTip"));
            NetManager::Send(dulm::C2S_BuildLevelUp{.buildId = plot->buildId});
        }
    }

private:
    std::vector<BuildPtr> plots;
    OrderedMap<int32_t, int32_t> items;
    int64_t money = 0;
};

}  // namespace

// The base class keeps buildData current and handles the title, description and level-up. This
// class adds the crop and three actions on the plot.
class HDZFarmlandDialog : public HDZLianDanDialog {
    DECLARED(HDZFarmlandDialog);

    void Refresh() override {
        HDZLianDanDialog::Refresh();
        // An endTime of 0 means that nothing grows, whatever produceId holds.
        const auto* crop = buildData->endTime != 0 ? config::Forging::Find(buildData->produceId) : nullptr;
        plantInfo->SetActive(crop != nullptr);
        if (crop) textPlant->SetText(crop->label1);
        countdown->Show(buildData, crop);
    }

    void OnClickBtnSelectSeed() {
        ProduceItemCallback::Show(Existing(buildData).buildId, ProduceItemCallback::Operate::Seed);
    }

    void OnClickBtnRemove() {
        // Product 0 stands for no product. The dialog closes without waiting for an answer.
        RequestProduce(Existing(buildData).buildId, 0);
        Close();
    }

    void OnClickBtnSpeedUp() {
        if (Existing(buildData).endTime == 0) return Tip::Show("当前灵田未种植，加什么速！");
        ProduceItemCallback::Show(buildData->buildId, ProduceItemCallback::Operate::SpeedUp);
        Close();
    }

    Ref<Node> plantInfo;
    Ref<Label> textPlant;
    Ref<ProductionCountdown> countdown;
};

COMPONENT(HDZFarmlandDialog, HDZLianDanDialog) {
    FIELD(plantInfo, textPlant, countdown);
    HANDLER(OnClickBtnSelectSeed, OnClickBtnRemove, OnClickBtnSpeedUp);
}

/// Shows the description and the price of a new plot.
class HDZFarmlandBuildDialog : public Component {
    DECLARED(HDZFarmlandBuildDialog);

    // Fills the labels whenever the dialog is enabled, so the page only has to activate it.
    void OnEnable() override {
        const auto* row = FirstGradeOf(BuildTypeEnum::Farmland);
        if (!row) return;
        textCost->SetText(std::to_string(row->costMoney));
        textTitle->SetText(row->name);
        textDesc->SetText(row->describe);
    }

    // Leaves the dialog open. The page hides it in OnUpdated once a new plot is reported.
    void OnClickBtnBuild() { RequestFarmland(); }
    void Close() { SetActive(false); }

    Ref<Label> textCost, textTitle, textDesc;
};

COMPONENT(HDZFarmlandBuildDialog, Component) {
    FIELD(textCost, textTitle, textDesc);
    HANDLER(OnClickBtnBuild, Close);
}

/// The family's plots, one page at a time. The last page always has room for a new plot.
class HDZContentPageFarmland : public HDZContentPageBase {
    DECLARED(HDZContentPageFarmland);

    void RefreshState() override {
        HideDialogs();
        dragBlock->Refresh();
        ShowPage(0);
    }

    void OnDisable() override { HideDialogs(); }

    // Tests both references, so that OnDisable can call this even if a dialog no longer exists.
    void HideDialogs() {
        if (dialogBuild) dialogBuild->SetActive(false);
        if (dialogFarmland) dialogFarmland->Close();
    }

    void OnUpdated(const BuildPtr& data, bool isAdd) override {
        if (KindOf(*data) != type) return;
        if (isAdd) dialogBuild->SetActive(false);
        // Stays on the player's page. If the list has become shorter, ShowPage moves to the last
        // page that is left.
        ShowPage(currentPage);
    }

    void ShowPage(int32_t page) {
        const std::vector<BuildPtr>& buildDatas = BuildsOf(type);
        // The extra page gives room for a new plot when the others are full. With 9 slots, 8 plots
        // make 8 / 9 + 1 = 1 page, and 9 plots make 2, the second one empty. There must be at
        // least one slot, because the count divides.
        const auto pageLimit = static_cast<int32_t>(buildDatas.size() / farmlandItems.size()) + 1;
        currentPage = std::clamp(page, 0, pageLimit - 1);
        textPage->SetText(Format("{0}/{1}", currentPage + 1, pageLimit));
        btnLastPage->SetInteractable(currentPage > 0);
        btnNextPage->SetInteractable(currentPage + 1 < pageLimit);
        // The index moves on only while plots remain, and the other slots get null. With 9 slots
        // and 11 plots, page 1 starts at index 9, shows plots 9 and 10 and clears 7 slots.
        for (size_t index = currentPage * farmlandItems.size(); const auto& slot : farmlandItems)
            slot->UpdateBuildData(index < buildDatas.size() ? buildDatas[index++] : nullptr);
    }

    // Needs no range check, because ShowPage clamps the page.
    void TurnPage(int32_t step) { ShowPage(currentPage + step); }
    void OnClickBtnBuild() { dialogBuild->SetActive(true); }

    // A free slot asks for a new plot at once, without the build dialog.
    void OnClickFarmland(HDZFarmlandItem* slot) {
        slot->Build() ? dialogFarmland->Init(slot->Build()) : RequestFarmland();
    }

    void OnClickBtnAllLevelup() {
        PlotsUpgrade upgrade;
        for (const auto& slot : farmlandItems) {
            if (slot->Build()) upgrade.Add(slot->Build());
        }
        if (upgrade.IsEmpty()) return Tip::Show("本页没有可以升级的灵田");
        // The lambda keeps its own copy of the upgrade, because the local one is gone when the
        // player answers. Request checks money and items at that moment, not when the question
        // appears.
        MessageBox::Show(upgrade.Question(), "确认", "取消", [upgrade](uint8_t result, const Any&) {
            if (result == kDialogOk) upgrade.Request();
        });
    }

    std::vector<Ref<HDZFarmlandItem>> farmlandItems;
    Ref<Label> textPage;
    Ref<Button> btnLastPage, btnNextPage;
    Ref<HDZFarmlandBuildDialog> dialogBuild;
    Ref<HDZFarmlandDialog> dialogFarmland;
    Ref<HDZFarmlandDragBlock> dragBlock;
    int32_t currentPage = 0;
};

COMPONENT(HDZContentPageFarmland, HDZContentPageBase) {
    FIELD(farmlandItems, textPage, btnLastPage, btnNextPage, dialogBuild, dialogFarmland, dragBlock);
    HANDLER(TurnPage, OnClickBtnBuild, OnClickFarmland, OnClickBtnAllLevelup);
}

}  // namespace tyrsk
