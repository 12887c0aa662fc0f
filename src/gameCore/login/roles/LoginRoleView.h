#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "gameBase/net/NetEventListener.h"

namespace tyrsk {

class CreatRoleView;
class LoginRoleViewAvatar;
class SelectRoleView;

/// The role screen, a simple alternative to the wizard: the account's roles, and a short form for a new one.
class LoginRoleView : public NetEventListener {
public:
    static constexpr int kMaxNameLength = 10;

    static std::optional<std::string> CheckRoleNameError(std::string_view name);

    void RequestRoleList();
    void ShowSelectRole();
    void ShowCreateRole();
    void CloseView();
    bool IsCreating() const;

    bool OnNetDisconnected(NetClient::ErrorCode ec) override;
    bool OnNetRecived(Packet&) override { return false; }

    /// Optional. If the layout has it, it shows the figure for both views.
    Ref<LoginRoleViewAvatar> avatarShow;

private:
    DECLARED(LoginRoleView);

    void OnEnable() override { RequestRoleList(); }

    Ref<SelectRoleView> selectRoleView;
    Ref<CreatRoleView> createRoleView;
};

}  // namespace tyrsk
