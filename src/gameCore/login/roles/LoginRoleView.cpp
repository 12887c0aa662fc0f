#include "gameCore/login/roles/LoginRoleView.h"

#include "Zevrin.CoreModule/Utf16.h"
#include "engine/scene/Declare.h"
#include "gameCore/login/LoginScene.h"
#include "gameCore/login/roles/CreatRoleView.h"
#include "gameCore/login/roles/LoginRoleViewAvatar.h"
#include "gameCore/login/roles/RoleRequests.h"
#include "gameCore/login/roles/SelectRoleView.h"

namespace tyrsk {

COMPONENT(LoginRoleView, NetEventListener) {
    FIELD(selectRoleView, createRoleView);
    OPTIONAL(avatarShow);
    HANDLER(CloseView);
}

std::optional<std::string> LoginRoleView::CheckRoleNameError(std::string_view name) {
    if (name.empty()) return "role name is null!";
    if (Utf16Length(name) > kMaxNameLength) return "role name too long!";
    return std::nullopt;
}

void LoginRoleView::RequestRoleList() {
    RoleRequests::List(this, [this](const NET_SIS_enum_role& reply) {
        selectRoleView->Init(reply);
        if (reply.bySimpleInfo.empty()) {
            ShowCreateRole();
        } else {
            ShowSelectRole();
        }
    });
}

void LoginRoleView::ShowSelectRole() {
    createRoleView->SetActive(false);
    selectRoleView->Show();
}

void LoginRoleView::ShowCreateRole() {
    selectRoleView->Hide();
    createRoleView->SetActive(true);
}

bool LoginRoleView::IsCreating() const {
    return createRoleView->GetNode()->IsActive();
}

void LoginRoleView::CloseView() {
    GetNode()->FindInParents<LoginScene>()->ShowMainView();
}

bool LoginRoleView::OnNetDisconnected(NetClient::ErrorCode ec) {
    RoleRequests::ShowConnectionLost(ec);
    return true;
}

}  // namespace tyrsk
