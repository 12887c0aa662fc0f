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

/// A slot of the skill bar's current scheme. Dragging it onto another slot of the same row swaps the two. The slot of
/// the normal attack cannot be changed.
class SkillSettingItem : public Component, public ClickHandler, public DragHandler {
public:
    void SetData(int32_t id, SkillSettingPage::SkillItemType itemType, uint8_t index);
    void RefreshUI();
    void ShowSelect(bool isSelected) { selectShow->SetActive(isSelected); }
    /// Whether the slot is empty and its row accepts this type. Elixirs and talismans share one row.
    bool IsFreeFor(SkillSettingPage::SkillItemType type) const;

    void OnPointerClick(const PointerEvent& event) override;
    bool TakesDrag(const PointerEvent& event) const override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

    /// The id of the skill or the item template in the slot. 0 for an empty slot. For a skill, this is the short id,
    /// without the skill's layer (SkillIds.h).
    int32_t ID = 0;
    SkillSettingPage::SkillItemType ItemType = SkillSettingPage::SkillItemType::Elixir;
    uint8_t Index = 0;

private:
    DECLARED(SkillSettingItem);

    void OnDisable() override { dragged = false; }
    SkillSettingPage& Page() const { return *GetNode()->FindInParents<SkillSettingPage>(); }

    Ref<IconImage> itemIcon;
    Ref<Label> itemCount;
    Ref<Node> selectShow;
    /// The slot shows no icon while the icon follows the pointer.
    bool dragged = false;
};

/// A skill or an item in the list. Its button puts it into the selected slot or removes it from there. It can also be
/// dragged to a slot.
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
    /// The state of the button: 1 puts the entry into the slot, 0 removes it.
    Ref<StateImage> stateImage;
    int32_t ID = 0;
    int32_t lastClickId = 0;
};

}  // namespace tyrsk
