#include "gameCore/items/ItemTooltipBox.h"

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/text/RichText.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/ui/tips/ItemPopupTextBuilder.h"

namespace tyrsk {

namespace {

using config::ItemTmpl;

constexpr const char* kJobNames[] = {"", "战士", "魔法师", "牧师"};
constexpr NameTable JobText{kJobNames};
constexpr int32_t kNoScore = -1;

/// Hides the label when the text is empty, so that it takes no space.
void SetLine(const Ref<Label>& label, std::string_view text) {
    if (!label) return;
    if (text.ends_with('\n')) text.remove_suffix(1);
    label->SetText(text);
    label->SetActive(!text.empty());
}

bool IsEquipment(const ItemTmpl& tmpl) {
    return tmpl.id > Constants::ITEM_ID_EQUIP_START;
}

/// Counts the pieces of a suit that the player or the fighting pet wears.
class WornSuit : public IEquipSuitContent {
public:
    void GetExistedSuitParts(int32_t suitId, std::vector<int32_t>& outPartsHash) override {
        outPartsHash.clear();
        const auto addPieces = [&](const ItemContainer& worn) {
            for (const auto& slot : worn) {
                if (slot->tmpl() && slot->tmpl()->suitId_1 == suitId) outPartsHash.push_back(slot->tmpl()->id);
            }
        };
        if (const auto* worn = Cache<ItemRegion>().GetItemsContainer(Constants::EICT_Equip)) addPieces(*worn);
        addPieces(Cache<ItemRegion>().GetCurPetEquips());
    }
};

}  // namespace

void ItemTooltipBox::ShowItem(const Slot& slot, IEquipSuitContent* suitContent, const Placement& where,
                              int32_t menuFlags, const Any& context) {
    if (!slot || slot->IsEmpty()) return;
    itemGrid = slot;
    if (slot->tmpl()) {
        InitByData(*slot->tmpl(), slot->item().get(), slot->equipSpec().get(), std::nullopt, suitContent);
    } else {
        FillWithText("未知物品", ItemPopupTextBuilder::Build(*slot));
    }
    Show(where, menuFlags, context);
}

void ItemTooltipBox::ShowItem(const tagEquipViewInfo& data, IEquipSuitContent* suitContent, const Placement& where) {
    const ItemTmpl* tmpl = ItemTmpl::Find(data.dw_data_id);
    if (!tmpl) return Logger::Error("未找到物品模板:{0}", data.dw_data_id);
    itemGrid = nullptr;
    InitBaseInfo(*tmpl, ItemPopupTextBuilder::BuildPropDesc(data, *tmpl, suitContent),
                 Constants::LockStateNames[data.byBind], data.nLevel, kNoScore);
    InitItemDurabilityInfo(*tmpl, data.nUseTimes, data.byMaxNewness);
    InitItemSourcePlayerInfo(data.dwCreatorID);
    Show(where);
}

void ItemTooltipBox::ShowItem(const tagItem* item, const tagEquipSpec* equipSpec, const ItemTmpl* tmpl,
                              IEquipSuitContent* suitContent, std::optional<std::string_view> cornerInfo,
                              const Placement& where) {
    if (!tmpl) return;
    itemGrid = nullptr;
    InitByData(*tmpl, item, equipSpec, cornerInfo, suitContent);
    Show(where);
}

void ItemTooltipBox::ShowItem(const ItemTmpl* tmpl, std::string_view cornerInfo, const Placement& where) {
    ShowItem(nullptr, nullptr, tmpl, nullptr, cornerInfo, where);
}

void ItemTooltipBox::InitByData(const ItemTmpl& tmpl, const tagItem* item, const tagEquipSpec* equipSpec,
                                std::optional<std::string_view> cornerInfo, IEquipSuitContent* suitContent) {
    const std::string bindState = item ? Constants::LockStateNames[item->byBind] : "";
    WornSuit ownSuit;
    InitBaseInfo(
        tmpl, ItemPopupTextBuilder::BuildPropDesc(item, equipSpec, &tmpl, suitContent ? suitContent : &ownSuit),
        cornerInfo.value_or(bindState), equipSpec ? equipSpec->nLevel : 0, equipSpec ? equipSpec->nRating : kNoScore);
    if (!item) return;
    InitItemDurabilityInfo(tmpl, item->nUseTimes, equipSpec ? equipSpec->byMaxNewness : 0);
    if (equipSpec) InitEquipJobInfo(tmpl);
    if (IsEquipment(tmpl)) InitItemSourcePlayerInfo(item->dwCreatorID);
}

void ItemTooltipBox::InitBaseInfo(const ItemTmpl& tmpl, std::string_view propDesc, std::string_view cornerInfo,
                                  int32_t strengthenLevel, int32_t score) {
    FillWithText(tmpl.name, propDesc);
    for (const auto& part : itemOnly) part->SetActive(true);
    itemName->SetColor(Constants::ItemQualityColors[tmpl.quality]);
    SetLine(itemLevel, ItemPopupTextBuilder::BuildItemNeedLevelInfo(tmpl));
    SetLine(itemSprite, std::to_string(tmpl.MagicWeaponSpirit));
    SetLine(itemScore, score > 0 ? Format("评分：{0}", score) : "");
    SetLine(cornerText, cornerInfo);
    SetLine(itemIntroduction, Introduction(tmpl));
    if (spiritRow) spiritRow->SetActive(tmpl.MagicWeaponSpirit > 0);
    if (itemCategoryShow) itemCategoryShow->SetState(tmpl.type);
    if (itemIcon)
        itemIcon->SetIcon4(tmpl.icon, tmpl.tipsType, itemGrid ? itemGrid->GetQuality() : tmpl.glow, strengthenLevel);
}

void ItemTooltipBox::FillWithText(std::string_view title, std::string_view text) {
    if (!titleColor) titleColor = itemName->GetColor();
    itemName->SetColor(*titleColor);
    SetLine(itemName, title);
    SetLine(itemPropDesc, text);
    for (const auto& part : itemOnly) part->SetActive(false);
    ClearInstanceLines();
}

void ItemTooltipBox::ClearInstanceLines() {
    itemSrcPlayerId = 0;
    for (const auto& line : {itemDurabilityDesc, itemSrcJobDesc, itemSrcPlayerDesc}) SetLine(line, "");
}

void ItemTooltipBox::InitItemDurabilityInfo(const ItemTmpl& tmpl, int32_t useTimes, int32_t maxDurability) {
    if (!IsEquipment(tmpl) && tmpl.use_times != 1) return;  // no durability, or the properties already show the uses
    SetLine(itemDurabilityDesc, IsEquipment(tmpl) ? ItemPopupTextBuilder::DurabilityLine(tmpl, useTimes, maxDurability)
                                                  : ItemPopupTextBuilder::UsesLine(tmpl, useTimes));
}

void ItemTooltipBox::InitEquipJobInfo(const ItemTmpl& tmpl) {
    if (tmpl.vocation_limit >= 0) SetLine(itemSrcJobDesc, "职业：" + JobText[tmpl.vocation_limit]);
}

void ItemTooltipBox::InitItemSourcePlayerInfo(int32_t createPlayerId) {
    if (createPlayerId == 0 || createPlayerId == -1 || !itemSrcPlayerDesc) return;
    itemSrcPlayerId = createPlayerId;
    const std::string* name = DataPool::Instance().RequestRoleName(createPlayerId);
    OnRoleNameUpdated(createPlayerId, name ? *name : "获取中...");
}

void ItemTooltipBox::OnRoleNameUpdated(int32_t roleId, const std::string& nameStr) {
    if (roleId != 0 && roleId == itemSrcPlayerId) SetLine(itemSrcPlayerDesc, "玩家:" + AsWritten(nameStr));
}

}  // namespace tyrsk
