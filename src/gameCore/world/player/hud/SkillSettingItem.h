#pragma once

#include <cstdint>

#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameCore/world/player/hud/SkillSettingPage.h"

namespace engine {
class Label;
}

namespace tyrsk {

class StateImage;

/// A slot of the plan. Dragging it onto another of its row swaps the two.
class SkillSettingItem : public Component, public ClickHandler, public DragHandler {
public:
    void SetData(int32_t id, SkillSettingPage::SkillItemType itemType, uint8_t index);
    void RefreshUI();
    void ShowSelect(bool isSelected) { selectShow->SetActive(isSelected); }
    /// Empty, and of that kind's row: one row takes both kinds of items.
    bool IsFreeFor(SkillSettingPage::SkillItemType type) const;

    void OnPointerClick(const PointerEvent& event) override;
    bool TakesDrag(const PointerEvent& event) const override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

    /// A short skill id or an item template; 0 for an empty slot.
    int32_t ID = 0;
    SkillSettingPage::SkillItemType ItemType = SkillSettingPage::SkillItemType::Elixir;
    uint8_t Index = 0;

private:
    DECLARED(SkillSettingItem);

    SkillSettingPage& Page() const { return *GetNode()->FindInParents<SkillSettingPage>(); }

    Ref<IconImage> itemIcon;
    Ref<Label> itemCount;
    Ref<Node> selectShow;
};

/// A candidate. Its button puts it into the selected slot or takes it out; dragging it towards a slot carries it there.
class SkillSettingListItem : public ScrollItemsViewItem, public ClickHandler, public DragHandler {
public:
    void OnItemSourceChanged() override;
    void ShowSelect(bool isSelected) override;

    void OnPointerClick(const PointerEvent& event) override;
    bool TakesDrag(const PointerEvent& event) const override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

private:
    DECLARED(SkillSettingListItem);

    SkillSettingPage& Page() const { return *Enclosing<SkillSettingPage>(); }
    bool IsInSelectedSlot() const;
    void Update_SetButton_State();
    void OnButtonSetClick();

    Ref<Label> skillName;
    Ref<IconImage> skillIcon;
    Ref<Label> itemCountText;
    /// On the button: 1 offers to set, 0 to unset.
    Ref<StateImage> stateImage;
    int32_t ID = 0;
    int32_t lastClickId = 0;
};

}  // namespace tyrsk
