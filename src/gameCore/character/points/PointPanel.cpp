/*
 * Holds the points a player has assigned but not yet sent, and draws their effect on the attribute
 * rows. Row buttons and the slider end in TryChangeTemporaryAddPointAttr, which limits the value,
 * rebuilds the preview and redraws the rows, and these read their numbers back from the panel.
 * SendPoints leaves the points in place and blocks further sending through askedOn until the
 * request fails, the connection changes or no temporary points remain. AutoPointPanel works
 * separately: it edits a local copy of the plan and compares it with StoredPlan to decide whether
 * there is anything to save.
 */
#include "gameCore/character/points/PointPanel.h"

#include <algorithm>
#include <numeric>
#include <ranges>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "gameBase/net/NetManager.h"
#include "gameBase/tools/NumberUtil.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/RoleAttChange.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/Route.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/GameTextPopupBox.h"
#include "gameProtocal/tyrsk/AttributePoints.h"

namespace tyrsk {
namespace {

constexpr auto kAttPoint = int32_t(ActorAttrType::AttPoint);
// Limits the sum of the whole plan, not one attribute: {2, 0, 1, 0, 2, 0} is full.
constexpr int32_t kMostPlanned = 5;

bool IsPrimary(int32_t attType) {
    return attType >= 0 && attType < kPrimaryAttributes;
}

}  // namespace

COMPONENT(PointPanel, Redrawable) {
    OPTIONAL(ensureButton);
}

COMPONENT(PointPanelRow, Component) {}
COMPONENT(AttPreviewEntry, PointPanelEntry) {}

COMPONENT(PointPanelEntry, PointPanelRow) {
    FIELD(attrText, attrType);
}

COMPONENT(AddPointEntry, PointPanelEntry) {
    OPTIONAL(slider, addButton, delButton);
    HANDLER(OnAddClicked, OnDelClicked, OnSliderValueChanged);
}

COMPONENT(AutoPointEntry, Component) {
    FIELD(attrText, addButton, delButton, attrType);
    HANDLER(OnAddClicked, OnDelClicked);
}

COMPONENT(AutoPointPanel, Component) {
    FIELD(totalAllocInfoText, addPointEntries, saveButton);
    HANDLER(Hide);
}

void ExplainAt(const PointerEvent& event, const char* topic, int32_t number) {
    const std::string text = StringConfig::GetValue(topic, number);
    if (!IsBlank(text)) GameUI::Instance()->textPopupBox->ShowItem(text, "", event.position);
}

// The page

void PointPanel::RefreshEntries() {
    // Must come before the redraw, because the rows read the temporary points and the preview that
    // this call may lower.
    TakeBackMissingPoints();
    for (auto* row : GetNode()->AllInChildren<PointPanelRow>(Inactive::Include)) row->Refresh();
}

void PointPanel::OnUpdate() {
    if (ensureButton) ensureButton->SetInteractable(CanSendPoints());
}

// An unset or expired askedOn locks to null, which differs from a live channel and permits
// sending. Without a channel both sides are null, so sending stays off.
bool PointPanel::CanSendPoints() const {
    return TemporaryTotal() > 0 && askedOn.lock() != NetManager::GameChannel();
}

// A null subject counts as zero free points, so the next RefreshEntries takes back all temporary
// points.
int32_t PointPanel::FreePoints() const {
    return Subject() ? AttValue(*Subject(), kAttPoint) : 0;
}

int32_t PointPanel::TemporaryPoints(int32_t attType) const {
    return IsPrimary(attType) ? temporaryAddPointAttr[attType] : 0;
}

int32_t PointPanel::TemporaryTotal() const {
    return std::reduce(temporaryAddPointAttr.begin(), temporaryAddPointAttr.end());
}

int32_t PointPanel::Preview(int32_t attType) const {
    const auto found = temporaryShowAttr.find(attType);
    return found != temporaryShowAttr.end() ? found->second : 0;
}

int32_t PointPanel::GetAllocableTemporaryAddPointRemaindPointNum(int32_t attType) const {
    return GetTemporaryAddPointRemaindPointNum() + TemporaryPoints(attType);
}

bool PointPanel::IncreaseTemporaryAddPointAttr(int32_t attType) {
    const int32_t before = TemporaryPoints(attType);
    return GetTemporaryAddPointRemaindPointNum() > 0 && TryChangeTemporaryAddPointAttr(attType, before + 1) != before;
}

bool PointPanel::DecreaseTemporaryAddPointAttr(int32_t attType) {
    const int32_t before = TemporaryPoints(attType);
    return TryChangeTemporaryAddPointAttr(attType, before - 1) != before;
}

// The attribute's own points count as available again: with 5 free points, 2 here and 1 elsewhere,
// 2 remain and the limit is 4. The lower bound 0 keeps the clamp range valid when more points are
// assigned than the role has, and INT16_MAX lets SendPoints narrow the value without loss.
// Increase and Decrease compare the result with the old value to tell whether anything changed.
int32_t PointPanel::TryChangeTemporaryAddPointAttr(int32_t attType, int32_t attValue) {
    if (!IsPrimary(attType)) return 0;
    const int32_t most = std::clamp<int32_t>(GetAllocableTemporaryAddPointRemaindPointNum(attType), 0, INT16_MAX);
    temporaryAddPointAttr[attType] = std::clamp(attValue, 0, most);
    ResetTemporaryShowAttr();
    return temporaryAddPointAttr[attType];
}

void PointPanel::ClearTemporaryAddPointAttr() {
    temporaryAddPointAttr = {};
    ResetTemporaryShowAttr();
}

// Runs when the free points have dropped below the assigned ones, and removes the surplus from the
// last attribute backwards. With 3 free points and {2, 0, 0, 0, 1, 2}, 2 are missing, so the
// result is {2, 0, 0, 0, 1, 0}.
void PointPanel::TakeBackMissingPoints() {
    int32_t missing = -GetTemporaryAddPointRemaindPointNum();
    if (missing <= 0 || TemporaryTotal() == 0) return;
    for (int32_t& points : temporaryAddPointAttr | std::views::reverse) {
        const int32_t taken = std::min(points, std::max(missing, 0));
        points -= taken, missing -= taken;
    }
    // Rebuilds only the preview. ResetTemporaryShowAttr would call RefreshEntries, from which this
    // function is called, a second time.
    PreviewTemporaryPoints();
}

void PointPanel::ResetTemporaryShowAttr() {
    PreviewTemporaryPoints();
    RefreshEntries();
}

void PointPanel::PreviewTemporaryPoints() {
    // This is how the wait ends after a successful request: the reply leaves askedOn set, and
    // clearing the points resets it here.
    if (TemporaryTotal() == 0) askedOn.reset();
    temporaryShowAttr = {{kAttPoint, -TemporaryTotal()}};
    for (int32_t primary = 0; primary < kPrimaryAttributes; ++primary) {
        const auto* effect = config::RoleAttChange::Find(primary);
        // attTypes and attValues are parallel lists, read up to the shorter one; a primary
        // attribute without a table row adds nothing. Contributions to the same attribute add up:
        // if a row gives 5 per point, 3 points add 15 to whatever other primaries gave.
        for (size_t i = 0; effect && i < std::min(effect->attTypes.size(), effect->attValues.size()); ++i) {
            temporaryShowAttr[effect->attTypes[i]] += temporaryAddPointAttr[primary] * effect->attValues[i];
        }
    }
}

void PointPanel::SendPoints(int32_t heroId) {
    if (!CanSendPoints()) return;
    NET_C2S_change_role_att_point request{.dwHeroId = heroId};
    std::ranges::transform(temporaryAddPointAttr, request.nAttPointAdd.begin(), [](int32_t n) { return int16_t(n); });
    // The points stay on the page until the server's report arrives. Until then, a second click must not spend them
    // again.
    const bool sent = NetManager::Request<NET_S2C_change_role_att_point>(
        request, this, [this](const NET_S2C_change_role_att_point* reply) {
            // A null reply or a refusal permits another attempt with the same points. Success
            // changes nothing here, since the points are still assigned.
            if (!reply || routes::Refused("E_Error", reply->dw_error_code)) askedOn.reset();
        });
    if (sent) askedOn = NetManager::GameChannel();
}

// The rows of the page

PointPanel& PointPanelEntry::DataPanel() const {
    // The row must lie below a PointPanel, because the result is dereferenced unchecked.
    return *GetNode()->FindInParents<PointPanel>();
}

void PointPanelEntry::Refresh() {
    const BaseRoleSync* role = DataPanel().Subject();
    attrText->SetText(role && attrType >= 0 && attrType < std::ssize(role->nAtt) ? TextOf(*role) : "");
}

std::string AttPreviewEntry::GenerateAttString(const BaseRoleSync& role, int32_t) const {
    return std::to_string(AttValue(role, attrType));
}

// The order of the cases matters, since the first match decides the format. For free points the
// preview is negative, so 10 points with 3 assigned show as 7. Percent attributes are stored in
// hundredths: 1250 with a change of 50 shows 12.50+0.50%, the second number in colour.
std::string AttPreviewEntry::TextOf(const BaseRoleSync& role) const {
    const int32_t value = AttValue(role, attrType), change = DataPanel().Preview(attrType);
    if (attrType == int32_t(ActorAttrType::Comprehension)) return NumberUtil::GetYearStr(value + change);
    if (attrType == kAttPoint) return std::to_string(value + change);
    const int64_t size = std::abs(int64_t(change));
    if (std::ranges::count(GAMECFG::Instance().showPercentAtt, attrType) > 0) {
        if (change == 0) return Format("{0:F2}%", value * 0.01);
        return Format(change > 0 ? "{0:F2}+<color=#188503>{1:F2}%" : "{0:F2}-<color=red>{1:F2}%", value * 0.01,
                      double(size) * 0.01);
    }
    const std::string text = GenerateAttString(role, change);
    return change == 0 ? text : Format(change > 0 ? "{0}+<color=#188503>{1}" : "{0}-<color=red>{1}", text, size);
}

void AttPreviewEntry::OnPointerClick(const PointerEvent& event) {
    ExplainAt(event, "AttrDesc", attrType);
}

void AddPointEntry::Refresh() {
    PointPanelEntry::Refresh();
    const PointPanel& panel = DataPanel();
    const int32_t added = panel.TemporaryPoints(attrType);
    // The slider spans all free points, even those assigned elsewhere. With 5 free and 3
    // elsewhere, dragging to 4 sets 2, and this refresh moves the handle back to 2.
    if (slider) SetSliderValue(added, panel.FreePoints());
    if (addButton) addButton->SetInteractable(panel.GetTemporaryAddPointRemaindPointNum() > 0);
    if (delButton) delButton->SetInteractable(added > 0);
}

std::string AddPointEntry::TextOf(const BaseRoleSync& role) const {
    const int32_t value = AttValue(role, attrType), added = DataPanel().TemporaryPoints(attrType);
    return added > 0 ? WithPoints(value, added) : std::to_string(value);
}

void AddPointEntry::SetSliderValue(int32_t curValue, int32_t maxValue) {
    slider->SetValueSilently(0);  // otherwise SetMax may lower the old value and report that as a change
    slider->SetMax(float(std::max(maxValue, 0)));
    // Setting it silently keeps a redraw from calling OnSliderValueChanged, which would trigger
    // another redraw.
    slider->SetValueSilently(float(curValue));
}

void AddPointEntry::OnSliderValueChanged(float value) {
    DataPanel().TryChangeTemporaryAddPointAttr(attrType, ToInt(value));
}

// The plan for new points

void AutoPointEntry::OnAddClicked() {
    GetNode()->FindInParents<AutoPointPanel>()->IncreaseTemporaryAutoPointAttr(attrType);
}

void AutoPointEntry::OnDelClicked() {
    GetNode()->FindInParents<AutoPointPanel>()->DecreaseTemporaryAutoPointAttr(attrType);
}

bool AutoPointPanel::IncreaseTemporaryAutoPointAttr(int32_t attType) {
    if (GetTotalAllocAutoPointNum() >= kMostPlanned) return false;
    ++temporaryAutoPointAttrValues.at(attType);
    RefreshUI();
    return true;
}

bool AutoPointPanel::DecreaseTemporaryAutoPointAttr(int32_t attType) {
    // at() throws for an index outside the plan, which also covers the unchecked access below. The
    // test for 0 keeps the uint8_t from wrapping to 255.
    if (temporaryAutoPointAttrValues.at(attType) == 0) return false;
    --temporaryAutoPointAttrValues[attType];
    RefreshUI();
    return true;
}

int32_t AutoPointPanel::GetTotalAllocAutoPointNum() const {
    // The initial int 0 makes this an int sum, although the elements are uint8_t.
    return std::accumulate(temporaryAutoPointAttrValues.begin(), temporaryAutoPointAttrValues.end(), 0);
}

void AutoPointPanel::Revert() {
    temporaryAutoPointAttrValues = StoredPlan();
    RefreshUI();
}

void AutoPointPanel::RefreshUI() {
    for (const auto& entry : addPointEntries) {
        const int planned = temporaryAutoPointAttrValues.at(entry->attrType);
        entry->attrText->SetText(std::to_string(planned));
        entry->addButton->SetInteractable(GetTotalAllocAutoPointNum() < kMostPlanned);
        entry->delButton->SetInteractable(planned > 0);
    }
    totalAllocInfoText->SetText(Format("当前自动加点方案总和<color=green>{0}</color>点", GetTotalAllocAutoPointNum()));
}

/// Runs in every frame, because a reply to a save changes the result of IsNeedSave.
void AutoPointPanel::OnUpdate() {
    saveButton->SetInteractable(IsNeedSave());
}

void AutoPointPanel::SendPlan(int32_t heroId) const {
    if (!IsNeedSave()) return;
    // The first field is false for an empty plan. The local copy stays as it is, so IsNeedSave
    // holds until StoredPlan returns the same values.
    NetManager::Send(
        NET_C2S_set_auto_add_att_point{GetTotalAllocAutoPointNum() > 0, temporaryAutoPointAttrValues, heroId});
}

}  // namespace tyrsk
