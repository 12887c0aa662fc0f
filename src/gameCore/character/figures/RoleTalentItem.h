#pragma once

#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"

namespace config {
struct RoleTalent;
}

namespace engine {
class Label;
class Toggle;
}  // namespace engine

namespace tyrsk {

class StateImage;

/// What a RoleTalentItem asks of the step around it.
class IRoleTalentSelector {
public:
    virtual bool IsRoleTalentSelected(const config::RoleTalent& talent) const = 0;
    /// False refuses.
    virtual bool SelectRoleTalent(const config::RoleTalent& talent, bool select) = 0;

protected:
    ~IRoleTalentSelector() = default;
};

/// A row of the talents to choose from; its item is a RoleTalent. Pointing at it shows the description.
class RoleTalentItem : public ScrollItemsViewItem, public HoverHandler {
public:
    void OnItemSourceChanged() override;
    void RefreshView();
    void SetIsOn(bool isOn);
    void SetIsOnWithoutNotify(bool isOn);
    void OnSelectChanged(bool isOn);
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;

    Ref<Toggle> toggle;
    // Optional.
    Ref<Label> talentTittle;
    Ref<Label> talentName;
    Ref<Label> talentNeedMerits;
    Ref<StateImage> stateImg;

private:
    void OnCreate() override;

    const config::RoleTalent* _roleTalent = nullptr;
};

}  // namespace tyrsk
