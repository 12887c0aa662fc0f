// The list in build mode: the home's buildings at home, and the bag's seeds and formations elsewhere.
#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/UIKit/TabView.h"
#include "gameBase/archives/SpriteAtlasMgr.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/TeamRegion.h"
#include "gameCore/home/land/EntityOperate.h"
#include "gameCore/home/land/GameBuildingItem.h"
#include "gameCore/home/land/GameBuildingNode.h"
#include "gameCore/ui/CloseKeys.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {
namespace {

constexpr int32_t kBuildingSeed = GameBuildingNode::kBuildingSeed;
constexpr int32_t kBuildingSpellMatrix = GameBuildingNode::kBuildingSpellMatrix;

/// Returns the item of a seed's or a formation's entry, and null for a building.
const config::ItemTmpl* ItemOfEntry(const config::BuildingInfo& entry) {
    const bool isItem = entry.id == kBuildingSeed || entry.id == kBuildingSpellMatrix;
    return isItem && !entry.buildingId.empty() ? config::ItemTmpl::Find(entry.buildingId.front()) : nullptr;
}

/// Returns a copy of the row `rowId`, changed to describe the stack. Returns nothing when the row does not exist, or
/// when the item's footprint does not have the form "width|height".
std::optional<config::BuildingInfo> EntryOfStack(const GameItemGrid& stack, int32_t rowId) {
    const config::ItemTmpl& tmpl = *stack.tmpl();
    const std::string_view footprint = tmpl.special_function_value_3;
    const size_t bar = footprint.find('|');
    const auto* row = config::BuildingInfo::Find(rowId);
    if (!row || bar == footprint.npos) return std::nullopt;
    const auto width = TryParseInt(footprint.substr(0, bar)), height = TryParseInt(footprint.substr(bar + 1));
    if (!width || !height) return std::nullopt;

    config::BuildingInfo entry = *row;
    entry.name = tmpl.name;
    entry.tag = tmpl.quality + 1;
    entry.tagName = Format("{0}阶", entry.tag);
    entry.buildingId = {tmpl.id, stack.item()->n16Num};
    entry.describe = std::to_string(stack.item()->n64_serial);
    entry.width = *width;
    entry.height = *height;
    return entry;
}

}  // namespace

/// An entry's picture. The player drags it onto the map to place the entry.
class BuildingItemIcon : public Component, public DragHandler {
public:
    void SetData(const config::BuildingInfo& info) { buildingInfo = info; }
    void SetGray(bool gray) { _mBuildingImage->SetGrey(gray); }

    void SetBuildingImage(const SpritePtr& sprite) {
        _mBuildingImage->SetSprite(sprite);
        itemTmpl = buildingInfo && buildingInfo->id == kBuildingSeed ? ItemOfEntry(*buildingInfo) : nullptr;
        if (iconImage) iconImage->SetIconId(itemTmpl ? itemTmpl->icon : IconImage::kNoIcon);
    }

    void OnBeginDrag(const PointerEvent& event) override {
        GameBuildingNode* layer = GameBuildingNode::Current();
        if (!layer || !buildingInfo) return;
        layer->EndEditing();
        curShadowBuilding = layer->ShowShadowBuilding(*buildingInfo, layer->ScreenPointToWorldPoint(event.position),
                                                      itemTmpl ? itemTmpl->special_function_value_1 : -1);
        EntityOperate::Current()->ShowOperate(EntityOperate::Code_NewBuilding, curShadowBuilding.Get());
    }
    void OnDrag(const PointerEvent& event) override {
        if (curShadowBuilding) curShadowBuilding->OnDrag(event);
    }
    void OnEndDrag(const PointerEvent& event) override {
        if (curShadowBuilding) curShadowBuilding->OnEndDrag(event);
    }

private:
    DECLARED(BuildingItemIcon);

    Ref<Image> _mBuildingImage;
    Ref<IconImage> iconImage;
    Ref<GameBuildingItem> curShadowBuilding;
    std::optional<config::BuildingInfo> buildingInfo;
    /// Set for seeds only.
    const config::ItemTmpl* itemTmpl = nullptr;
};

COMPONENT(BuildingItemIcon, Component) {
    FIELD(_mBuildingImage);
    OPTIONAL(iconImage);
}

class BuildingListItem : public Component {
public:
    void SetData(const config::BuildingInfo& info, const std::string& name, const std::string& cost) {
        _detailBuildingItem->SetData(info);
        _nameText->SetText(name);
        _costText->SetText(cost);
    }
    void SetBuildingImage(const SpritePtr& sprite) { _detailBuildingItem->SetBuildingImage(sprite); }
    void SetGray(bool gray) { _detailBuildingItem->SetGray(gray); }

private:
    DECLARED(BuildingListItem);

    Ref<Label> _nameText, _costText;
    Ref<BuildingItemIcon> _detailBuildingItem;
};

COMPONENT(BuildingListItem, Component) {
    FIELD(_nameText, _costText, _detailBuildingItem);
}

class BuildingListPanel : public Component, public ItemRegion::ItemListener, public TeamRegion::TeamListener {
    DECLARED(BuildingListPanel);

    enum Tab { kBuildings, kSeeds, kFormations };
    static constexpr int layerPageLimit = 7;

    struct Group {
        int32_t key;
        std::string name;
        std::vector<config::BuildingInfo> entries{};
        int page = 0;

        int LastPage() const { return (int(entries.size()) - 1) / layerPageLimit; }
    };

    void OnCreate() override {
        ListenOnlyWhileShown();
        Cache<ItemRegion>().AddItemListener(this);
        Cache<TeamRegion>().AddTeamListener(this);
        contentListView->itemBinding = {this, [this](Node* row, int, const Any& data) { BindingContent(*row, data); }};
        rankListView->itemBinding = {this, &BindingBuildingType};
        AddEscapeKey(GetNode(), &LeaveBuildMode);
    }

    static void LeaveBuildMode() { EntityOperate::Current()->OnButtonClicked(EntityOperate::EnumButtonIdx_Exist); }
    static bool IsAtHome() { return GameScene::Current() && GameScene::Current()->IsInHomeScene(); }

    /// Leaves build mode when the player has joined a team and now sees the home of the team's leader, where only the
    /// leader can build.
    void OnTeamMemberChanged() override {
        if (IsAtHome() && !Cache<TeamRegion>().IsSelefHomeLand()) LeaveBuildMode();
    }

    static void BindingBuildingType(Node* row, int index, const Any& name) {
        row->SetName(std::to_string(index));
        row->FindInChildren<Label>()->SetText(name.As<std::string>());
    }

    void OnEnable() override {
        GiveKeysTo(GetNode());
        const bool atHome = IsAtHome();
        for (const Tab tab : {kBuildings, kSeeds, kFormations})
            tabView->GetTabItem(tab)->SetActive(!atHome && tab != kBuildings);
        tabView->SetSelectedIndex(atHome ? kBuildings : kSeeds);
    }

    void OnItemChanged(int32_t icType, int32_t itemPos) override {
        const ItemContainer* bag =
            icType == Constants::EICT_Bag ? Cache<ItemRegion>().GetItemsContainer(icType) : nullptr;
        if (!bag || itemPos < 0 || itemPos >= std::ssize(*bag) || tabView->SelectedIndex() == kBuildings) return;
        const config::ItemTmpl* tmpl = (*bag)[itemPos]->tmpl();
        if (!tmpl || tmpl->special_function == Constants::ITEM_FUNC_Plant ||
            tmpl->special_function == Constants::ITEM_FUNC_SpellMatrix) {
            Classify();
        }
    }

    void OnSelectTabTypeChanged() {
        buildingInfoDict.clear();
        Classify();
    }

    /// Rebuilds the groups. Groups that existed before keep their page.
    void Classify() {
        const std::vector<Group> before = std::exchange(buildingInfoDict, {});
        switch (tabView->SelectedIndex()) {
            case kBuildings: BuildingClassification(); break;
            case kSeeds: SeedBuildingClassification(); break;
            default: SpellMatrixClassification();
        }
        for (Group& group : buildingInfoDict) {
            const auto old = std::ranges::find(before, group.key, &Group::key);
            if (old != before.end()) group.page = old->page;
        }
        UpdateBuildingType();
    }

    void BuildingClassification() {
        for (const config::BuildingInfo& row : config::BuildingInfo::configs()) {
            if (row.tag >= 0 && row.id != kBuildingSeed) Add(row);
        }
    }

    void SeedBuildingClassification() {
        for (const GameItemGrid* stack : StacksOf(Constants::ITEM_FUNC_Plant)) {
            const auto entry = EntryOfStack(*stack, kBuildingSeed);
            if (entry && stack->item()->byBind == 0) Add(*entry);
        }
    }

    void SpellMatrixClassification() {
        for (const GameItemGrid* stack : StacksOf(Constants::ITEM_FUNC_SpellMatrix)) {
            auto entry = EntryOfStack(*stack, stack->tmpl()->special_function_value_1);
            if (!entry) continue;
            entry->id = kBuildingSpellMatrix;
            if (stack->item()->byBind != 0) entry->name += Format("({0})", "绑");
            Add(*entry);
        }
    }

    static std::vector<const GameItemGrid*> StacksOf(int32_t function) {
        std::vector<const GameItemGrid*> stacks;
        if (const ItemContainer* bag = Cache<ItemRegion>().GetItemsContainer(Constants::EICT_Bag)) {
            for (const auto& slot : *bag) {
                if (slot->tmpl() && slot->tmpl()->special_function == function) stacks.push_back(slot.get());
            }
        }
        return stacks;
    }

    void Add(const config::BuildingInfo& entry) {
        auto group = std::ranges::find(buildingInfoDict, entry.tag, &Group::key);
        if (group == buildingInfoDict.end()) group = buildingInfoDict.insert(group, {entry.tag, entry.tagName});
        group->entries.push_back(entry);
    }

    void UpdateBuildingType() {
        std::vector<std::string> layerNameByType;
        for (const Group& group : buildingInfoDict) layerNameByType.push_back(group.name);
        const int index = std::max(std::min(curBuildingType, int(buildingInfoDict.size()) - 1), 0);
        rankListView->SetItems(layerNameByType);
        if (!buildingInfoDict.empty()) rankListView->SetSelectedIndex(index);
        OnValueChanged(index);
    }

    void OnValueChanged(int idx) {
        if (idx < 0) return;
        curBuildingType = idx;
        TurnPage(0);
    }

    void OnPreClick() { TurnPage(-1); }
    void OnNextClick() { TurnPage(1); }

    void TurnPage(int step) {
        Group none{};
        Group& group = curBuildingType < std::ssize(buildingInfoDict) ? buildingInfoDict[curBuildingType] : none;
        group.page = std::clamp(group.page + step, 0, group.LastPage());
        UpdatePageInfo(group);
        UpdateContentInfo(group);
    }

    void UpdatePageInfo(const Group& group) {
        layerPageText->SetText(Format("{0}/{1}", group.page + 1, group.LastPage() + 1));
        btnPre->SetInteractable(group.page > 0);
        btnNext->SetInteractable(group.page < group.LastPage());
    }

    void UpdateContentInfo(const Group& group) {
        const auto rest = std::span(group.entries).subspan(group.page * layerPageLimit);
        const auto curLayerPageInfo = rest.first(std::min<size_t>(rest.size(), layerPageLimit));
        contentListView->SetItems(curLayerPageInfo);
    }

    void BindingContent(Node& row, const Any& data) {
        const auto& entry = data.As<config::BuildingInfo>();
        const config::ItemTmpl* item = ItemOfEntry(entry);
        auto* listItem = row.Get<BuildingListItem>();
        listItem->SetData(entry, entry.name, item ? std::to_string(entry.buildingId.back()) : "");
        SpriteAtlasMgr& atlases = SpriteAtlasMgr::InitInstance();
        listItem->SetBuildingImage(item ? atlases.GetSprite("icons_atlas_item", item->icon)
                                        : atlases.GetSprite(buildingAtlas, entry.buildingRes));
    }

    Ref<TabView> tabView;
    Ref<ScrollItemsView> contentListView, rankListView;
    Ref<Label> layerPageText;
    Ref<Button> btnPre, btnNext;
    std::string buildingAtlas;
    /// In the order of each group's first entry.
    std::vector<Group> buildingInfoDict;
    int curBuildingType = 0;
};

COMPONENT(BuildingListPanel, Component) {
    FIELD(tabView, contentListView, rankListView, layerPageText, btnPre, btnNext, buildingAtlas);
    HANDLER(OnSelectTabTypeChanged, OnValueChanged, OnPreClick, OnNextClick);
}

}  // namespace tyrsk
