#include "gameCore/character/points/RoleDataPanel.h"

#include <algorithm>
#include <numeric>

#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameBase/net/NetManager.h"
#include "gameBase/tools/NumberUtil.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/RoleAttChange.h"
#include "gameCore/character/attributes/AttrTexts.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/PooledNameLabel.h"
#include "gameCore/ui/dialogs/AskToConfirm.h"
#include "gameCore/ui/tips/GameTextPopupBox.h"
#include "gameProtocal/tyrsk/AttributePoints.h"

namespace tyrsk {
namespace {

constexpr auto kAttPoint = int32_t(ActorAttrType::AttPoint);

bool IsPrimary(int32_t attType) {
    return attType >= 0 && attType < kPrimaryAttributes;
}

std::string PreviewText(int32_t attType, int32_t value, int32_t change) {
    if (attType == int32_t(ActorAttrType::Comprehension)) return NumberUtil::GetYearStr(value + change);
    if (attType == kAttPoint) return std::to_string(value + change);
    const int64_t size = std::abs(int64_t(change));
    if (std::ranges::count(GAMECFG::Instance().showPercentAtt, attType) > 0) {
        if (change == 0) return Format("{0:F2}%", value * 0.01);
        return Format(change > 0 ? "{0:F2}+<color=#188503>{1:F2}%" : "{0:F2}-<color=red>{1:F2}%", value * 0.01,
                      double(size) * 0.01);
    }
    if (change == 0) return std::to_string(value);
    return Format(change > 0 ? "{0}+<color=#188503>{1}" : "{0}-<color=red>{1}", value, size);
}

std::string ExpAmounts(int64_t current, int64_t most) {
    constexpr int64_t kWan = 10'000, kYi = kWan * kWan;
    if (most < kWan) return Format("{0}/{1}", current, most);
    if (most < kYi) return Format("{0:0.##}万/{1:0.##}万", float(current) * 0.0001f, float(most) * 0.0001f);
    return Format("{0:0.##}亿/{1:0.##}亿", double(current) * 1e-8, double(most) * 1e-8);
}

}  // namespace

/// One attribute on a RoleDataPanel.
class RoleDataPanelEntry : public Component {
public:
    virtual void Refresh() = 0;

    Ref<Label> attrText;
    int32_t attrType = 0;

protected:
    RoleDataPanel& DataPanel() const { return *GetNode()->FindInParents<RoleDataPanel>(); }
};

class RoleDataPanelAttEntry : public RoleDataPanelEntry, public ClickHandler {
    void Refresh() override {
        attrText->SetText(PreviewText(attrType, Cache().GetAttValue(attrType), DataPanel().Preview(attrType)));
    }

    void OnPointerClick(const PointerEvent& event) override {
        const std::string text = StringConfig::GetValue("AttrDesc", attrType);
        if (!IsBlank(text)) GameUI::Instance()->textPopupBox->ShowItem(text, "", event.position);
    }
};

class RoleDataPanelAddPointEntry : public RoleDataPanelEntry {
    DECLARED(RoleDataPanelAddPointEntry);

    void Refresh() override {
        const int32_t value = Cache().GetAttValue(attrType), added = DataPanel().TemporaryPoints(attrType);
        attrText->SetText(added > 0 ? Format("{0}<color=green>+{1}", value, added) : std::to_string(value));
        if (slider) SetSliderValue(added, Cache().GetAttValue(kAttPoint));
    }

    void SetSliderValue(int32_t curValue, int32_t maxValue) {
        slider->SetValueSilently(0);  // or a falling maximum would push the old value back onto the page
        slider->SetMax(float(std::max(maxValue, 0)));
        slider->SetValueSilently(float(curValue));
    }

    void OnAddClicked() { DataPanel().IncreaseTemporaryAddPointAttr(attrType); }
    void OnDelClicked() { DataPanel().DecreaseTemporaryAddPointAttr(attrType); }
    void OnSliderChanged(float value) { DataPanel().TryChangeTemporaryAddPointAttr(attrType, ToInt(value)); }

    Ref<Slider> slider;
};

/// A page whose further contents are filled by a hot-fix behaviour on the same node.
class RoleRealmPanel : public RoleDataPanel {
    void RefreshUI() override {
        RoleDataPanel::RefreshUI();
        CallHandlers(GetNode(), "InvokeMethodWithoutParam", {{"RefreshPanel"}});
    }
};

COMPONENT(RoleDataPanelEntry, Component) {
    FIELD(attrText, attrType);
}

COMPONENT(RoleDataPanelAttEntry, RoleDataPanelEntry) {}

COMPONENT(RoleDataPanelAddPointEntry, RoleDataPanelEntry) {
    OPTIONAL(slider);
    HANDLER(OnAddClicked, OnDelClicked, OnSliderChanged);
}

COMPONENT(RoleDataPanel, Component) {
    OPTIONAL(roleName, roleLevel, expBarTextInfo, guildInfo, roleIcon, roleProf, expBar);
    HANDLER(OnEnsureClicked, OnResetClicked);
}

COMPONENT(RoleRealmPanel, RoleDataPanel) {}

void RoleDataPanel::OnCreate() {
    // Also while hidden, when a report must still drop the temporary points.
    Cache().AddRoleDataListener(this);
    Cache().AddRolePointListener(this);
}

void RoleDataPanel::RefreshIfShown() {
    if (GetNode()->IsActiveInHierarchy()) RoleDataPanel::RefreshUI();
}

void RoleDataPanel::RefreshUI() {
    const auto role = Cache().PlayerBaseRoleData();
    if (!role) return;
    const int32_t profession = Cache().playerRoleProf();
    if (roleName) roleName->SetText(Cache().playerRoleName());
    if (roleLevel) roleLevel->SetText(Format("{0}级", role->nLevel));
    if (roleIcon) roleIcon->SetIconId(Constants::PLAYER_HEAD_ICON[profession][role->bySex]);
    if (roleProf) roleProf->SetState(profession);
    if (guildInfo) guildInfo->ShowName(Cache().playerGuildId());
    RefreshEntries();
    RefreshExpBar(*role);
}

void RoleDataPanel::RefreshEntries() {
    for (auto* entry : GetNode()->AllInChildren<RoleDataPanelEntry>(Inactive::Include)) entry->Refresh();
}

void RoleDataPanel::RefreshExpBar(const BaseRoleSync& role) {
    const int64_t most = UpLevelExp::GetUpLevelExp(role.nLevel);
    const float share = most > 0 ? float(role.nCurLevelExp) / float(most) : 0;
    if (expBar) expBar->SetFillAmount(share);
    if (expBarTextInfo)
        expBarTextInfo->SetText(ExpAmounts(role.nCurLevelExp, most) + Format(" ({0:F2}%)", share * 100));
}

int32_t RoleDataPanel::TemporaryPoints(int32_t attType) const {
    return IsPrimary(attType) ? temporaryAddPointAttr[attType] : 0;
}

int32_t RoleDataPanel::TemporaryTotal() const {
    return std::reduce(temporaryAddPointAttr.begin(), temporaryAddPointAttr.end());
}

int32_t RoleDataPanel::Preview(int32_t attType) const {
    const auto found = temporaryShowAttr.find(attType);
    return found != temporaryShowAttr.end() ? found->second : 0;
}

int32_t RoleDataPanel::GetTemporaryAddPointRemaindPointNum() const {
    return Cache().GetAttValue(kAttPoint) - TemporaryTotal();
}

int32_t RoleDataPanel::GetAllocableTemporaryAddPointRemaindPointNum(int32_t attType) const {
    return GetTemporaryAddPointRemaindPointNum() + TemporaryPoints(attType);
}

bool RoleDataPanel::IncreaseTemporaryAddPointAttr(int32_t attType) {
    const int32_t before = TemporaryPoints(attType);
    return GetTemporaryAddPointRemaindPointNum() > 0 && TryChangeTemporaryAddPointAttr(attType, before + 1) != before;
}

bool RoleDataPanel::DecreaseTemporaryAddPointAttr(int32_t attType) {
    const int32_t before = TemporaryPoints(attType);
    return TryChangeTemporaryAddPointAttr(attType, before - 1) != before;
}

int32_t RoleDataPanel::TryChangeTemporaryAddPointAttr(int32_t attType, int32_t attValue) {
    if (!IsPrimary(attType)) return 0;
    const int32_t most = std::clamp<int32_t>(GetAllocableTemporaryAddPointRemaindPointNum(attType), 0, INT16_MAX);
    temporaryAddPointAttr[attType] = std::clamp(attValue, 0, most);
    ResetTemporaryShowAttr();
    return temporaryAddPointAttr[attType];
}

void RoleDataPanel::ClearTemporaryAddPointAttr() {
    temporaryAddPointAttr = {};
    ResetTemporaryShowAttr();
}

void RoleDataPanel::ResetTemporaryShowAttr() {
    temporaryShowAttr = {{kAttPoint, -TemporaryTotal()}};
    for (int32_t primary = 0; primary < kPrimaryAttributes; ++primary) {
        const auto* effect = config::RoleAttChange::Find(primary);
        for (size_t i = 0; effect && i < std::min(effect->attTypes.size(), effect->attValues.size()); ++i) {
            temporaryShowAttr[effect->attTypes[i]] += temporaryAddPointAttr[primary] * effect->attValues[i];
        }
    }
    RefreshEntries();
}

void RoleDataPanel::OnEnsureClicked() {
    if (TemporaryTotal() <= 0) return;
    NET_C2S_change_role_att_point request;
    std::ranges::transform(temporaryAddPointAttr, request.nAttPointAdd.begin(), [](int32_t n) { return int16_t(n); });
    NetManager::Send(request);
}

void RoleDataPanel::OnResetClicked() {
    AskToConfirm("你确定要重置角色的属性点吗?", this, [] { NetManager::Send(NET_C2S_clear_att_point{}); });
}

}  // namespace tyrsk
