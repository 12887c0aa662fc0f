/*
 * Draws rows of buff icons with their stacks and elapsed time. A strip hands the buffs to its
 * icons in list order, and each icon keeps a shared pointer to its buff, from which it redraws
 * itself. The panels differ in their source: one follows a single role in BuffRegion, the other
 * takes a given list or the one in OtherBuffRegion. Changes to the list refill the whole strip,
 * while a change to one buff redraws only its icon.
 */
#include "gameCore/world/player/hud/BuffListPanels.h"

#include <utility>

#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameConfigs/tables/BuffTmpl.h"
#include "gameCore/data/GameBuffData.h"
#include "gameCore/data/regions/BuffRegion.h"
#include "gameCore/data/regions/OtherBuffRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/player/hud/BuffDetailView.h"

namespace tyrsk {

COMPONENT(PlayerBuffUIItem, Component) {
    FIELD(itemIcon, cdShow, buffStack);
}

void PlayerBuffUIItem::Init(std::shared_ptr<GameBuffData> buff) {
    data = std::move(buff);
    SetActive(data != nullptr);
    if (data) RefreshUI();
}

int32_t PlayerBuffUIItem::ShowBuffId() const {
    return data ? data->buffID : 0;
}

void PlayerBuffUIItem::RefreshUI() {
    if (!data) return;
    itemIcon->SetIconId(data->tmpl->icon);
    buffStack->SetText(data->stack > 1 ? std::to_string(data->stack) : "");
    RefreshDuration();
}

void PlayerBuffUIItem::RefreshDuration() {
    if (!data) return;
    const float remaining = data->finishTime - Time::Real();
    // The fill is the share of time that has passed: with 4 of 10 seconds left it is 0.6.
    // Permanent and expired buffs get a full 1.
    cdShow->SetFillAmount(remaining > 0 && data->totalTime > 0 ? 1 - remaining / float(data->totalTime) : 1);
}

void PlayerBuffUIItem::OnPointerClick(const PointerEvent&) {
    if (auto* box = GameUI::Instance()->GetConfirmBox<BuffDetailView>(); box && data) box->Show(data);
}

COMPONENT(BuffStrip, Component) {
    FIELD(buffItems);
}

void BuffStrip::Show(const BuffList& buffs) {
    auto item = buffItems.begin();
    for (const auto& buff : buffs) {
        // Buffs without a template or an icon take up no place. This also guarantees the template
        // that RefreshUI reads unchecked.
        if (item != buffItems.end() && buff->tmpl && buff->tmpl->icon != 0) (*item++)->Init(buff);
    }
    // Clears the icons left over, which may still show buffs from a longer list.
    for (; item != buffItems.end(); ++item) (*item)->Init(nullptr);
}

void BuffStrip::RefreshBuff(int32_t buffID) {
    for (const auto& item : buffItems) {
        if (item->ShowBuffId() == buffID) item->RefreshUI();
    }
}

void BuffStrip::OnUpdate() {
    constexpr float kRedrawInterval = 0.2f;
    // Limits the redrawing: with frames of 0.1 seconds, two frames only add up time and the third
    // redraws.
    if (RefreshBuffTimeWait < kRedrawInterval) {
        RefreshBuffTimeWait += Time::Delta();
        return;
    }
    RefreshBuffTimeWait = 0;
    for (const auto& item : buffItems) item->RefreshDuration();
}

COMPONENT(PlayerBuffListPanel, BuffStrip) {}

void PlayerBuffListPanel::OnCreate() {
    ListenOnlyWhileShown();
    Cache<BuffRegion>().AddBuffListener(this);
}

void PlayerBuffListPanel::SetRoleId(int32_t id) {
    roleId = id;
    RefreshUI();
}

void PlayerBuffListPanel::RefreshUI() {
    const BuffList* buffs = Cache<BuffRegion>().GetBuffs(roleId);
    // A role without a stored list gets an empty one, which hides the icons of the role shown
    // before.
    Show(buffs ? *buffs : BuffList());
}

void PlayerBuffListPanel::OnBuffListUpdated(int32_t id) {
    // The listener also hears about other roles, whose changes must not redraw this strip.
    if (id == roleId) RefreshUI();
}

void PlayerBuffListPanel::OnUpdateBuff(int32_t id, int32_t buffID) {
    if (id == roleId) RefreshBuff(buffID);
}

COMPONENT(OtherBuffListPanel, BuffStrip) {}

void OtherBuffListPanel::OnOtherBuffListUpdated() {
    const BuffList* buffs = Cache<OtherBuffRegion>().otherBuffList();
    Show(buffs ? *buffs : BuffList());
}

}  // namespace tyrsk
