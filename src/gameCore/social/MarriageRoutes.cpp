#include "engine/text/RichText.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/ForceRegion.h"
#include "gameCore/data/regions/MarryRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/AwaitRoleName.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/UnitLookUp.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/RoleRecords.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"
#include "gameProtocal/tyrsk/marry/Marriage.h"

namespace tyrsk::routes {
namespace {

/// Returns the notice about a joint practice. Names the player's own disciple first.
std::string PracticeNotice(const marry::NET_SIS_invite_practice_to_both& msg) {
    if (IsPlayerRole(msg.dwSrcRoleID) || IsPlayerRole(msg.dwDestRoleID)) {  // leaders are nobody's disciples
        return Format("{0}和{1}开始双修", AsWritten(msg.szSrcRoleName.Text()), AsWritten(msg.szDestRoleName.Text()));
    }
    const auto source = Cache<RoleRegion>().GetRoleData(msg.dwSrcRoleID);
    const auto partner = Cache<RoleRegion>().GetRoleData(msg.dwDestRoleID);
    const auto family = Cache<ForceRegion>().playerForceData();
    if (source && partner && source->nForceId == family->id && partner->nForceId == family->id) {
        return Format("家族弟子{0}和{1}开始双修", RoleNameOf(*source), RoleNameOf(*partner));
    }
    constexpr const char* kAcrossFamilies = "家族弟子{0}和{1}的家族弟子{2}开始双修";
    return source ? Format(kAcrossFamilies, AsWritten(msg.szSrcRoleName.Text()), AsWritten(msg.szDestOwnerName.Text()),
                           AsWritten(msg.szDestRoleName.Text()))
                  : Format(kAcrossFamilies, AsWritten(msg.szDestRoleName.Text()), AsWritten(msg.szSrcOwnerName.Text()),
                           AsWritten(msg.szSrcRoleName.Text()));
}

/// Returns the role that the player has just married; 0 when two other roles married.
int32_t NewSpouse(const marry::NET_SIS_propose_reply_to_both& msg) {
    return IsPlayerRole(msg.dwSrcRoleID) ? msg.dwDesRoleID : IsPlayerRole(msg.dwDesRoleID) ? msg.dwSrcRoleID : 0;
}

/// Updates the role's record and the text above its head. `spouseId` 0 means no spouse.
void SetSpouse(int32_t roleId, int32_t spouseId) {
    Cache<RoleRegion>().UpdateSpouse(roleId, spouseId);
    if (GameScene* scene = GameScene::Current()) scene->OnActorSpouseIdChanged(roleId, spouseId);
}

void Marry(int32_t one, int32_t other) {
    SetSpouse(one, other);
    SetSpouse(other, one);
}

}  // namespace

// The player's marriage

ROUTE(marry::NET_SIS_propose_to_both) {
    if (!Refused("E_Social", msg.dw_error_code)) Raise(ProposalReceived{msg});
}

ROUTE(marry::NET_SIS_propose_reply_to_both) {
    if (Refused("E_Social", msg.dw_error_code)) return;
    Marry(msg.dwSrcRoleID, msg.dwDesRoleID);
    if (const int32_t spouse = NewSpouse(msg)) {
        AwaitRoleName(spouse, [](const std::string& name) { MessageBox::Show(Format("你与{0}结为道侣！", name)); });
    }
}

ROUTE(marry::NET_SIS_remote_role_divorce) {
    if (Refused("E_Social", msg.dw_error_code)) return;
    Cache<RoleRegion>().UpdatePlayerRoleAttData(msg);
    SetSpouse(msg.src_dw_role_id, 0);
    SetSpouse(msg.desc_dw_role_id, 0);
    auto role = Cache<RoleRegion>().GetRoleData(msg.desc_dw_role_id);
    if (!role) role = Cache<RoleRegion>().GetRoleData(msg.src_dw_role_id);
    if (role) Tip::Show(RoleNameOf(*role) + "与道侣和离了...");
}

ON(PlayerDivorced) {
    AwaitRoleName(event.formerSpouseId, [key = event.byPlayer ? "E_Marry_1" : "E_Marry_2"](const std::string& name) {
        MessageBox::Show(StringConfig::GetFormatValue(key, name));
    });
}

// Marriages arranged for disciples

ROUTE(marry::S2C_AssignMarry) {
    Cache<MarryRegion>().MarryResultHandler(!RefusedAboveZero("E_Social", msg.nError));
}

ROUTE(marry::S2C_MarrySelectRole) {
    if (RefusedAboveZero("E_Social", msg.nError)) return Cache<MarryRegion>().OnMarryRoleRefused();
    const auto disciple = Cache<RoleRegion>().GetOtherRoleData(msg.dwRoleId);
    if (!disciple) return;
    Cache<MarryRegion>().SetMarryOtherRole(msg.dwRoleId);
    if (const auto ui = GameUI::Instance(); ui && !ui->IsViewOpened("MarrieView"))
        Tip::Show(Format("队友为弟子{0}求亲，请找红娘答复。", RoleNameOf(*disciple)));
}

ROUTE(marry::S2C_MarrySelectConfirm) {
    if (RefusedAboveZero("E_Social", msg.nError)) return;
    // Clears the offer even while the window is closed. Otherwise the window would later show a disciple who is no
    // longer offered.
    if (!msg.isAgree && !IsPlayerRole(msg.dwRoleId)) Cache<MarryRegion>().ClearMarryCaches();
    Cache<MarryRegion>().UpdateMarryOtherConfirmInfo(msg.dwRoleId, msg.isAgree);
}

ROUTE(marry::S2C_MarryResult) {
    const bool married = !RefusedAboveZero("E_Social", msg.error);
    if (married) Marry(msg.dwManId, msg.dwWomanId);
    Cache<MarryRegion>().MarryResultHandler(married);
}

ROUTE(marry::NET_SIS_invite_practice_to_both) {
    if (RefusedAboveZero("E_Social", msg.nError)) return;
    for (const int32_t id : {msg.dwSrcRoleID, msg.dwDestRoleID}) {
        if (CPlayerEntity* own = OwnUnit(id)) {
            own->OnPractice();
        } else if (CEntity* unit = GameScene::FindUnit(id)) {
            unit->PushBevPractice();
        }
    }
    Tip::Show(PracticeNotice(msg));
}

}  // namespace tyrsk::routes
