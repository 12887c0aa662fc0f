#include "gameCore/login/roles/RoleRequests.h"

#include "engine/scene/Node.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/login/LoadLoginScene.h"
#include "gameCore/login/LoginDataCache.h"
#include "gameCore/login/LoginScene.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/dialogs/Waitting.h"
#include "gameProtocal/tyrsk/RoleList.h"

namespace tyrsk::RoleRequests {
namespace {

constexpr char kRefusals[] = "E_SelectRole";
constexpr char kBadReply[] = "Login_BadReply";
constexpr float kEntrySeconds = 20;

void Enter(const tagSimRole& role, bool isNewCreateRole) {
    Waitting::Start(kWaitEntry, kEntrySeconds);
    LoginDataCache::Instance().SetPlayerSimRoleData(&role);
    Raise(RoleChosen{role, isNewCreateRole});
}

void OnCreated(const NET_SIS_create_role* reply) {
    Waitting::End(kWaitEntry);
    if (reply && reply->dw_error_code != 0) {
        MessageBox::Show(StringConfig::GetValue(kRefusals, reply->dw_error_code));
    } else if (!reply || reply->bySimRoleInfo.empty()) {
        MessageBox::Show(StringConfig::GetValue(kBadReply));
    } else {
        Enter(reply->bySimRoleInfo.front(), true);
    }
}

}  // namespace

void List(Component* owner, std::function<void(const NET_SIS_enum_role&)> onList) {
    auto* const scene = owner->GetNode()->FindInParents<LoginScene>();
    const auto onReply = [scene, onList = std::move(onList)](const NET_SIS_enum_role* reply) {
        if (!reply) return scene->FailRoad(StringConfig::GetValue(kBadReply));
        if (reply->dw_error_code != 0) return scene->FailRoad(StringConfig::GetValue(kRefusals, reply->dw_error_code));
        scene->EndWaiting();
        onList(*reply);
    };
    const NET_SIC_enum_role request{.dw_world_name_crc = LoginDataCache::Instance().GetEnterServId()};
    if (NetManager::Request<NET_SIS_enum_role>(request, owner, onReply)) scene->StartWaiting();
}

void Create(const Tracked* owner, const NET_SIC_create_role& request) {
    if (NetManager::Request<NET_SIS_create_role>(request, owner, OnCreated)) Waitting::Start(kWaitEntry, kEntrySeconds);
}

void StartGame(const tagSimRole* role) {
    if (role) {
        Enter(*role, false);
    } else {
        MessageBox::Show(StringConfig::GetValue("E_Client_4"));
    }
}

void ShowConnectionLost(NetClient::ErrorCode ec) {
    Waitting::End(kWaitEntry);
    MessageBox::Show(StringConfig::GetFormatValue("E_Client_3", ec), StringConfig::GetValue("OK"), std::nullopt,
                     [](uint8_t, const Any&) { LoadLoginScene(); });
}

}  // namespace tyrsk::RoleRequests
