#pragma once

#include <optional>

#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameCore/character/talents/TalentChoice.h"

namespace engine {
class Label;
class Toggle;
}  // namespace engine

namespace tyrsk {

class StateImage;

/// A talent that the player can select, `<TalentCell>`. The subclass provides the talent and handles the selection.
/// Pointing at the item shows the description.
class TalentItem : public ScrollItemsViewItem, public HoverHandler {
public:
    void OnItemSourceChanged() override { RefreshView(); }
    void RefreshView();
    void SetIsOn(bool isOn);
    void SetIsOnWithoutNotify(bool isOn);
    void OnSelectChanged(bool isOn);
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent&) override { HideDescription(); }

protected:
    virtual std::optional<TalentChoice::Talent> Shown() const = 0;
    /// The next two functions are called only while a talent is shown.
    virtual bool IsChosen() const = 0;
    virtual bool Choose(bool select) = 0;

private:
    DECLARED(TalentItem);

    void OnDisable() override { HideDescription(); }
    void HideDescription();

    Ref<Toggle> toggle;
    Ref<Label> talentTittle;
    Ref<Label> talentNeedMerits;
    Ref<StateImage> stateImg;
    bool showsDescription = false;
};

}  // namespace tyrsk
