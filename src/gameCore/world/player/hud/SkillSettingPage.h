#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class Dropdown;
class Toggle;
}  // namespace engine

namespace tyrsk {

class CustomListView;
class IconImage;
class SkillSettingItem;

/// The page of the settings on which the player arranges the skill bar: the slots of the current plan, and beside them
/// the candidates of one kind. Every change goes to PlayerSetting and to the bar at once. The plan is that of the main
/// role, also while a disciple is steered.
class SkillSettingPage : public Component {
public:
    /// Also the order of the tabs.
    enum class SkillItemType : int32_t { Skill, Elixir, Talismans, SpecialSkill };

    static bool IsItem(SkillItemType type) { return type == SkillItemType::Elixir || type == SkillItemType::Talismans; }

    /// Shows the names of the plans and the current plan.
    void InitView();
    /// Lists the candidates of the current kind, and selects the first empty slot of its row.
    void SelectContent();
    void Refresh_SkillSettingList(SkillItemType skillItemType);
    void Select_SkillSettingItem(SkillSettingItem* skillSettingItem);
    /// -1 for none.
    int GetSelectItemIndex() const;
    /// Writes `id`, or 0 for nothing, into that entry of the kind's row.
    void UpdateConfigBy_SkillSettingListItem(SkillItemType skillItemType, uint8_t pos, int32_t id);

    /// Neither finds the slot of the normal attack; null for none.
    SkillSettingItem* Get_SkillSettingItem_IdxByID(SkillItemType skillItemType, int32_t id) const;
    SkillSettingItem* Get_SkillSettingItem_IdxByPosition(SkillItemType skillItemType, Vec2 mousePos) const;

    /// The icon that follows a drag takes the look of `source`.
    void ShowFloatedIcon(const IconImage& source);
    void ShowFloatedIconPosition(Vec2 mousePos);
    void HideFloatedIcon();

    SkillItemType curPageType = SkillItemType::Skill;

private:
    DECLARED(SkillSettingPage);
    using Slots = std::span<const Ref<SkillSettingItem>>;

    void OnEnable() override { InitView(); }
    void OnDisable() override { HideFloatedIcon(); }
    void RefreshCaseNames();
    void RefreshData_SkillSettingItems();
    void SelectToggle(int idx);
    Slots GetSkillSettingItems(SkillItemType skillItemType) const;
    Slots FreeSlots(SkillItemType skillItemType) const;
    std::vector<int32_t> FindCandidates() const;
    void OnToggleHeaderChanged(int idx);
    void OnDropValueChanged(int idx);
    void OnEdit();

    Ref<CustomListView> selectSkillList;
    std::vector<Ref<Toggle>> itemHeaderToggles;
    Ref<Dropdown> dropDown_case;
    /// Slot i stands for entry i of its row of the plan.
    std::vector<Ref<SkillSettingItem>> skillSettingItems;
    std::vector<Ref<SkillSettingItem>> spSkillSettingItems;
    std::vector<Ref<SkillSettingItem>> propSettingItems;
    Ref<IconImage> floatedIcon;

    Ref<SkillSettingItem> selectItem;
    std::vector<int32_t> candidates;
};

}  // namespace tyrsk
