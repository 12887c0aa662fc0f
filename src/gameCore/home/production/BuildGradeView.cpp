#include "gameCore/home/production/BuildGradeView.h"

#include "Zevrin.CoreModule/Existing.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/net/NetManager.h"
#include "gameBase/tools/StringUtils.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/BuildingInfo.h"
#include "gameConfigs/tables/Forging.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/character/figures/RoleBaseHead.h"
#include "gameCore/data/regions/CoinRegion.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/home/production/ProduceItemCallback.h"
#include "gameCore/home/production/ProductionWidgets.h"
#include "gameCore/home/production/WorkerPicker.h"
#include "gameCore/items/ItemTmplImage.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameProtocal/tyrsk/dulm/Home.h"

namespace tyrsk {
namespace {

bool HasProductionBlock(BuildTypeEnum kind) {
    return (kind >= BuildTypeEnum::Farmland && kind <= BuildTypeEnum::ZhenFa) ||
           (kind >= BuildTypeEnum::KuangChan && kind <= BuildTypeEnum::LingShouYuan);
}

/// Returns the recipe's costs, with the player's stock in brackets: "灵石*20(1.5万)、血参*2(7)".
std::string RecipeCostText(const config::Forging& recipe) {
    std::string text;
    if (recipe.useMoney > 0) {
        text = Format("灵石*{0}({1})", StringUtils::FormatCurrency(recipe.useMoney, 1),
                      StringUtils::FormatCurrency(Cache<CoinRegion>().GetCoinNum(Constants::ECCT_BagSilver), 1));
    }
    for (const ItemNeed& need : MaterialsOf(recipe)) {
        AppendFormat(text, "{0}{1}*{2}({3})", text.empty() ? "" : "、", config::ItemTmpl::Find(need.tmplId)->name,
                     need.count, need.Held());
    }
    return text;
}

void BindingCostItem(Node* row, int, const Any& data) {
    const ItemNeed& need = data.As<ItemNeed>();
    row->Require<ItemTmplImage>()->SetTmplAndNum(need.tmplId, need.count);
}

}  // namespace

COMPONENT(BuildGradeView, GameView) {
    FIELD(nameText, descText, moneyText, picture, costContent, ownerPanel, filterPanel, lvBtn, removeBtn, repairBtn);
    FIELD(damagedText, countHint);
    FIELD(productionBlock, produce, noProduce, stuff, orderControls, seedBtn, recipeBtn, cancelBtn);
    FIELD(item, produceName, cost, curNum, textResidue, time, rate, progressBar, numInputField);
    FIELD(workerBlock, btnCancelWork, rates, head, textSuccessRate, xiaolvText);
    HANDLER(OnLevelUpClicked, OnRepairClicked, OnRemoveClicked, OnProduceClicked, OnCancelProduceClicked);
    HANDLER(OnOpenProduceClicked, OnSelectActorClicked, OnClickBtnCancleWork);
}

void BuildGradeView::Show(const BuildPtr& building) {
    GameUI::Open("BuildGradeView", building);
}

void BuildGradeView::OnCreate() {
    ListenOnlyWhileShown();
    DataPool::Instance().AddBuildDataListener(this);
    Cache<ItemRegion>().AddItemListener(this);
    Cache<CoinRegion>().AddCoinListener(this);
    costContent->itemBinding = {this, &BindingCostItem};
}

bool BuildGradeView::OnBeforeOpen(const Any& param) {
    const auto* given = ParamAs<BuildPtr>(param);
    if (!given || !*given) return false;
    // The ids of a host's buildings start at 0, so they must not be looked up among the player's own buildings.
    const bool visited = (*given)->forceId == BuildUtil::kHostForceId;
    const BuildPtr record = visited ? *given : DataPool::Instance().TryGetBuildData((*given)->buildId);
    if (record) build = record;
    return record != nullptr;
}

void BuildGradeView::OnOpend() {
    numInputField->SetText(std::to_string(build->nTotalProduceNum));
    UpdateInfo();
}

void BuildGradeView::OnUpdated(const BuildPtr& updateData, bool) {
    if (!IsShowing(*updateData)) return;
    // When a host removes a building, the others get new ids. This id may then belong to another building.
    if (KindOf(*updateData) != KindOf(*build)) return Close();
    build = updateData;
    UpdateInfo();
}

void BuildGradeView::OnRemoved(const BuildPtr& updateData) {
    if (IsShowing(*updateData)) Close();
}

bool BuildGradeView::IsShowing(const dulm::BuildData& data) const {
    return build && data.buildId == build->buildId && data.forceId == build->forceId;
}

void BuildGradeView::OnUpdate() {
    if (const auto* recipe = build ? ProductOf(*build) : nullptr) UpdateTimeShow(*recipe);
}

void BuildGradeView::UpdateInfo() {
    const auto* row = config::BuildingInfo::Find(build->typeId);
    if (!row) return;
    const BuildTypeEnum kind = KindOf(*build);
    nameText->SetText(row->name);
    descText->SetText(row->describe);
    picture->SetIconId(row->buildingRes);
    ShowFilterPanle(build->forceId == BuildUtil::kHostForceId);
    removeBtn->SetActive(row->isDismantle == 1);
    UpdateCost(*row);

    productionBlock->SetActive(HasProductionBlock(kind));
    workerBlock->SetActive(HasProductionBlock(kind) || kind == BuildTypeEnum::DaZuo);
    UpdateProduce(kind);
    UpdateActor();
}

/// A guest can only look at the building.
void BuildGradeView::ShowFilterPanle(bool visited) {
    ownerPanel->SetActive(!visited);
    filterPanel->SetActive(visited);
}

void BuildGradeView::UpdateCost(const config::BuildingInfo& row) {
    const bool upgrades = !build->isDestroy && row.isUpgrade > 0;
    const auto* next = upgrades ? config::BuildingInfo::Find(build->typeId + 1) : nullptr;
    const auto price = [](int32_t money) {
        return StringUtils::FormatCurrency(money, 1) + StringConfig::GetValue("Coin_1");
    };
    damagedText->SetActive(build->isDestroy);
    repairBtn->SetActive(build->isDestroy);
    lvBtn->SetActive(upgrades);
    moneyText->SetText(build->isDestroy ? price(row.fixMoney) : next ? price(next->upgradeMoney) : "");
    costContent->SetItems(next ? ItemNeeds(next->needItem2, next->needItemNum2) : std::vector<ItemNeed>());
}

void BuildGradeView::UpdateProduce(BuildTypeEnum kind) {
    const bool isMine = kind == BuildTypeEnum::KuangChan;
    const auto* recipe = ProductOf(*build);
    orderControls->SetActive(!isMine);
    seedBtn->SetActive(kind == BuildTypeEnum::Farmland);
    recipeBtn->SetActive(kind != BuildTypeEnum::Farmland);
    countHint->SetActive(kind != BuildTypeEnum::Farmland);
    cancelBtn->SetActive(build->produceId > 0);
    produce->SetActive(recipe != nullptr);
    noProduce->SetActive(recipe == nullptr);
    if (!recipe) return;
    item->SetItemTmpl(recipe->forgingShowItemId);
    produceName->SetText(recipe->label1);
    cost->SetText(RecipeCostText(*recipe));
    stuff->SetActive(std::ranges::any_of(MaterialsOf(*recipe), &ItemNeed::IsShort));
    curNum->SetText(std::to_string(build->nCurProduceNum));
    textResidue->SetText(isMine ? Format("剩余资源:{0}", build->nResource) : "");
    UpdateTimeShow(*recipe);
}

void BuildGradeView::RefreshHeld() {
    if (build) UpdateProduce(KindOf(*build));
}

void BuildGradeView::UpdateTimeShow(const config::Forging& recipe) {
    const WorkProgress progress = WorkProgress::Of(*build, recipe);
    progressBar->SetFillAmount(progress.share);
    time->SetText(Countdown::GetShowTimeText(progress.secondsLeft, Countdown::TimeFormat::HMS));
    rate->SetText(progress.Percent());
}

void BuildGradeView::UpdateActor() {
    const auto worker = WorkerOf(*build);
    const auto* recipe = ProductOf(*build);
    const bool working = build->endTime != 0 && worker && recipe;
    head->Init(worker);
    btnCancelWork->SetActive(build->roleIds[0] != 0);
    rates->SetActive(working);
    if (!working) return;
    const WorkRates parts = WorkRates::Of(*worker, *recipe, *build);
    textSuccessRate->SetRate(parts.base, parts.profession, parts.person, 0);
    xiaolvText->SetText(Format("{0:F2}%", parts.efficiency));
}

int32_t BuildGradeView::TypedCount() const {
    return std::max(TryParseInt(numInputField->Text()).value_or(0), 0);
}

void BuildGradeView::OnLevelUpClicked() {
    NetManager::Send(dulm::C2S_BuildLevelUp{.buildId = Existing(build).buildId});
}

void BuildGradeView::OnRepairClicked() {
    NetManager::Send(dulm::C2S_BuildRepair{.buildId = Existing(build).buildId});
}

void BuildGradeView::OnRemoveClicked() {
    const auto answer = [this, id = Existing(build).buildId](uint8_t isOk, const Any&) { RemoveCallBack(isOk, id); };
    MessageBox::Show("是否拆除建筑", "确认", "取消", {this, answer});
}

void BuildGradeView::RemoveCallBack(uint8_t isOk, int32_t buildId) {
    if (isOk != kDialogOk) return;
    NetManager::Send(dulm::C2S_RemoveBuild{.buildId = buildId});
    Close();
}

void BuildGradeView::OnProduceClicked() {
    ProduceItemCallback::Show(Existing(build).buildId, ProduceItemCallback::Operate::Seed, TypedCount());
}

void BuildGradeView::OnCancelProduceClicked() {
    RequestProduce(Existing(build).buildId, 0);
}

void BuildGradeView::OnOpenProduceClicked() {
    ChooseRecipe(Existing(build), TypedCount());
}

void BuildGradeView::OnSelectActorClicked() {
    WorkerPicker::Show(Existing(build));
}

void BuildGradeView::OnClickBtnCancleWork() {
    WorkerPicker::Assign(Existing(build).buildId, 0);
}

}  // namespace tyrsk
