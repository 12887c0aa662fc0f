/*
 * Shows the player's own role: name, level, experience, portrait and the attribute rows inherited
 * from PointPanel. The data comes from the RoleRegion cache, and each refresh reads it anew.
 * Enabling the panel refreshes it at once, while changes of attributes, experience or level only
 * request a redraw. A report of changed points clears the temporary points instead, which redraws
 * the rows through PointPanel.
 */
#include "gameCore/character/points/RoleDataPanel.h"

#include "engine/scene/Declare.h"
#include "engine/text/RichText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameCore/character/attributes/AttrTexts.h"
#include "gameCore/character/figures/RolePropDesc.h"
#include "gameCore/character/head/PlayerHeadPanel.h"
#include "gameCore/data/regions/RolePointRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/HeadIcon.h"
#include "gameCore/ui/PooledNameLabel.h"
#include "gameCore/ui/dialogs/AskToConfirm.h"
#include "gameProtocal/tyrsk/AttributePoints.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {

class RoleDataPanelAttEntry : public AttPreviewEntry {};

class RoleDataPanelAddPointEntry : public AddPointEntry {
    std::string WithPoints(int32_t value, int32_t added) const override {
        return Format("{0}<color=green>+{1}", value, added);
    }
};

/// A page to which a hot-fix behaviour on the same node adds more content.
class RoleRealmPanel : public RoleDataPanel {
    // The base fills the page first, then the handlers on the node are told to refresh. OnEnable
    // reaches this override through the virtual call, but Redraw names RoleDataPanel::RefreshUI
    // explicitly and skips it.
    void RefreshUI() override {
        RoleDataPanel::RefreshUI();
        CallHandlers(GetNode(), "InvokeMethodWithoutParam", {{"RefreshPanel"}});
    }
};

COMPONENT(RoleDataPanelAttEntry, AttPreviewEntry) {}
COMPONENT(RoleDataPanelAddPointEntry, AddPointEntry) {}

COMPONENT(RoleDataPanel, PointPanel) {
    OPTIONAL(roleName, roleLevel, expBarTextInfo, guildInfo, headIcon, roleIcon, roleProf, expBar);
    HANDLER(OnEnsureClicked, OnResetClicked);
}

COMPONENT(RoleRealmPanel, RoleDataPanel) {}

void RoleDataPanel::OnCreate() {
    // Listen even while the panel is hidden, because the server's report of spent points must clear the temporary
    // points.
    Cache<RoleRegion>().AddRoleDataListener(this);
    // OnRolePointChanged clears the temporary points, which also ends the wait that SendPoints
    // began.
    Cache<RolePointRegion>().AddRolePointListener(this);
}

void RoleDataPanel::RefreshUI() {
    const auto role = Cache<RoleRegion>().PlayerBaseRoleData();
    // Without role data the page keeps what it showed before, and the rows are not refreshed
    // either.
    if (!role) return;
    const int32_t profession = Cache<RoleRegion>().playerRoleProf();
    if (roleName) roleName->SetText(AsWritten(Cache<RoleRegion>().playerRoleName()));
    if (roleLevel) roleLevel->SetText(Format("{0}级", role->nLevel));
    if (headIcon) headIcon->ShowRole(role.get());
    if (roleIcon) roleIcon->SetIconId(Constants::PLAYER_HEAD_ICON[profession][role->bySex]);
    if (roleProf) roleProf->SetState(profession);
    if (guildInfo) guildInfo->ShowName(Cache<RoleRegion>().playerGuildId());
    for (auto* text : GetNode()->AllInChildren<RolePropDesc>()) text->RefreshString();
    RefreshEntries();
    RefreshExpBar(*role);
}

const BaseRoleSync* RoleDataPanel::Subject() const {
    return Cache<RoleRegion>().PlayerBaseRoleData().get();
}

// The test for a positive requirement avoids a division by zero and leaves the bar empty.
// Otherwise 250 of 1000 fills it to 0.25.
void RoleDataPanel::RefreshExpBar(const BaseRoleSync& role) {
    const int64_t most = UpLevelExp::GetUpLevelExp(role.nLevel);
    if (expBar) expBar->SetFillAmount(most > 0 ? float(role.nCurLevelExp) / float(most) : 0);
    if (expBarTextInfo) expBarTextInfo->SetText(PlayerHeadPanel::ExpText(role.nCurLevelExp, most));
}

// The request is sent only from the confirmation callback. Temporary points are left alone here
// and go when the change of points is reported.
void RoleDataPanel::OnResetClicked() {
    AskToConfirm("你确定要重置角色的属性点吗?", this, [] { NetManager::Send(NET_C2S_clear_att_point{}); });
}

}  // namespace tyrsk
