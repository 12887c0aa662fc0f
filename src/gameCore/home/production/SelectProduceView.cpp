#include "gameCore/home/production/SelectProduceView.h"

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/OrderedMap.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/Forging.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/LifeProfessionInfo.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameCore/character/inspect/MonsterSkillBlock.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/home/production/ProductionWidgets.h"
#include "gameCore/items/ItemTmplImage.h"
#include "gameCore/ui/CloseUnless.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {
namespace {

constexpr int32_t kMakeableWithoutMaterials = 99999;

/// Shows how many pieces the bag's materials are enough for. Hides the label at 0.
void ShowMakeable(Label& label, const config::Forging& recipe) {
    int32_t count = kMakeableWithoutMaterials;
    for (const ItemNeed& need : ItemNeeds(recipe.useItem, recipe.itemNum))
        count = std::min(count, need.count > 0 ? need.Held() / need.count : 0);
    label.SetText(Format("({0})", count));
    label.SetActive(count > 0);
}

}  // namespace

class SPChildTab : public HDZFDTab {
public:
    void SetForging(const config::Forging* forging) {
        SetActive(forging != nullptr);
        if (!forging) return;
        textName->SetText(forging->label2);
        ShowMakeable(*textNum, *forging);
    }

    Ref<Label> textName, textNum;
};

COMPONENT(SPChildTab, HDZFDTab) {
    FIELD(textName, textNum);
}

/// The tabs for the recipes of one series.
class SPChildTabCtr : public HDZFDTabCtr {
public:
    void Init(Callback<const config::Forging&> clickTabEvent) {
        InitTabs({this, [this, clickTabEvent](int index) {
                      if (index < std::ssize(forgings)) clickTabEvent(*forgings[index]);
                  }});
    }

    /// Shows one tab for each recipe of a series, and selects the first.
    void SetDatas(const SelectProduceView::Recipes& stages) {
        forgings = stages;
        Refresh();
        OnClickTab(0);
    }

    void Refresh() {
        for (size_t i = 0; SPChildTab * tab : Tabs<SPChildTab>())
            tab->SetForging(i < forgings.size() ? forgings[i++] : nullptr);
    }

private:
    SelectProduceView::Recipes forgings;
};

COMPONENT(SPChildTabCtr, HDZFDTabCtr) {}

/// The row of a series. Its item is the list of the series' recipes, and it shows the first one.
class ProduceSeriesRow : public ScrollItemsViewItem {
    DECLARED(ProduceSeriesRow);

    void OnItemSourceChanged() override {
        const auto& series = *Item<SelectProduceView::Recipes>();
        textName->SetText(series.front()->label1);
        ShowMakeable(*textNum, *series.front());
        if (series.size() > 1) textNum->SetActive(false);
        noActiveSign->SetActive(LacksFormula(*series.front()));
    }

    Ref<Label> textName, textNum;
    Ref<Node> noActiveSign;
};

COMPONENT(ProduceSeriesRow, ScrollItemsViewItem) {
    FIELD(textName, textNum, noActiveSign);
}

COMPONENT(SelectProduceView, GameView) {
    FIELD(produceListView, tabQualityCtr, spChildTabCtr, itemImage, stuffImage, skillBlock, noActiveSign);
    FIELD(details, haveNoStuff, haveNoSkill);
    FIELD(nameText, timeText, probText, descText, realmText, lifeText);
    HANDLER(OnProduceSelectChanged, OnClicked);
}

void SelectProduceView::Show(Request request) {
    GameUI::Open("SelectProduceView", std::move(request));
}

void SelectProduceView::OnCreate() {
    ListenOnlyWhileShown();
    Cache<ItemRegion>().AddItemListener(this);
    tabQualityCtr->InitTabs({this, [this](int index) { OnClickTabQuality(index); }});
    spChildTabCtr->Init({this, [this](const config::Forging& stage) { OnClickSpChildTab(stage); }});
}

bool SelectProduceView::OnBeforeOpen(const Any& param) {
    const auto* given = ParamAs<Request>(param);
    if (given) request = *given;
    return given != nullptr;
}

void SelectProduceView::OnOpend() {
    CloseUnless(this, [this] { return BuildingExists(request.buildId); });
    tabQualityCtr->OnClickTab(0);
}

void SelectProduceView::LoadProducesByQuality(int32_t quality) {
    OrderedMap<int32_t, Recipes> series;
    for (const config::Forging* recipe : request.produceList) {
        if (recipe->quality == quality) series[recipe->forgingSeries].push_back(recipe);
    }
    produceListView->ClearItems();
    request.produceId = 0;
    details->SetActive(!series.empty());
    if (series.empty()) return Tip::Show(StringConfig::GetValue("SelectProduceTip1"));
    for (const auto& [key, recipes] : series) produceListView->AddItem(recipes);
    produceListView->SetSelectedIndex(0);
}

void SelectProduceView::OnProduceSelectChanged() {
    const auto* series = produceListView->SelectedItem<Recipes>();
    if (!series) return;
    spChildTabCtr->SetDatas(*series);
    spChildTabCtr->SetActive(series->size() > 1);
}

void SelectProduceView::UpdateProduce(const config::Forging& recipe) {
    request.produceId = recipe.id;
    noActiveSign->SetActive(LacksFormula(recipe));
    nameText->SetText(recipe.label1);
    itemImage->SetItemTmpl(recipe.forgingShowItemId);
    timeText->SetText(Countdown::SecondsToDay(recipe.needTime));
    probText->SetText(Format("{0}%", recipe.forgingPro / 100));
    descText->SetText(recipe.costText);
    ShowMaterials(recipe);
    ShowRequirements(recipe);
}

void SelectProduceView::RefreshHeld() {
    produceListView->RebindItemsControl();
    spChildTabCtr->Refresh();
    if (const auto* recipe = config::Forging::Find(request.produceId)) UpdateProduce(*recipe);
}

void SelectProduceView::ShowMaterials(const config::Forging& recipe) {
    const std::vector<ItemNeed> needs = ItemNeeds(recipe.useItem, recipe.itemNum);
    haveNoStuff->SetActive(needs.empty());
    for (size_t i = 0; i < stuffImage.size(); ++i) {
        Node& cell = *stuffImage[i];
        cell.SetActive(i < needs.size());
        if (i >= needs.size()) continue;
        const auto* tmpl = config::ItemTmpl::Find(needs[i].tmplId);
        cell.FindInChildren<ItemTmplImage>()->SetItemTmpl(tmpl);
        cell.FindDescendant("name")->Require<Label>()->SetText(tmpl ? tmpl->name : "");
        cell.FindDescendant("num")->Require<Label>()->SetText(Format("{0}/{1}", needs[i].Held(), needs[i].count));
    }
}

void SelectProduceView::ShowRequirements(const config::Forging& recipe) {
    const auto* realm = recipe.useLv > 0 ? config::RoleLevelUp::Find(recipe.useLv) : nullptr;
    const auto* profession = config::LifeProfessionInfo::Find(recipe.ProfessionalLimit);
    realmText->SetText(realm ? realm->lvDes : "无");
    lifeText->SetText(profession ? profession->name : "无");
    haveNoSkill->SetActive(recipe.skillLimit.empty());
    skillBlock->SetActive(!recipe.skillLimit.empty());
    if (!recipe.skillLimit.empty()) skillBlock->Refresh(recipe.skillLimit, true);
}

void SelectProduceView::OnClicked() {
    const auto* recipe = config::Forging::Find(request.produceId);
    if (recipe && request.resultCallback && request.resultCallback(*recipe)) Close();
}

}  // namespace tyrsk
