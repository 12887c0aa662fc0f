#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class InputField;
}

namespace tyrsk {

class LoginPanel;
class LoginScene;
class RegisterPanel;
class ThirdLoginPanel;
struct LoginResponse;

/// The account step of the login scene. It shows a page with the ways to log in, or the panel for one of them.
class AccountView : public Component {
public:
    /// Shows the page with the ways to log in, and starts the platform SDK's login.
    void ShowLoginPanel();
    void ShowPasswordPanel();
    void ShowRegisterPanel();
    void ShowThirdLoginPanel();
    void CloseView() { SetActive(false); }

    /// Logs in with the accepted reply, stores the typed username and password, and closes the view.
    void Accept(LoginResponse reply, int64_t timeFactor, const std::string& username, const std::string& password);

private:
    DECLARED(AccountView);

    void OnCreate() override;
    void ShowOnly(const Node* shown);

    Ref<Node> entry;
    /// Shown only where the platform SDK does the login.
    Ref<Node> thirdLoginButton;
    Ref<LoginPanel> mLoginPanel;
    Ref<ThirdLoginPanel> mThirdLoginPanel;
    Ref<RegisterPanel> mRegisterPanel;
    Ref<LoginScene> loginScn;
};

/// The base of the account view's panels.
class AccountPanel : public Component {
protected:
    void OnCreate() override;

    Ref<AccountView> accountView;
    Ref<LoginScene> loginScn;
};

class LoginPanel : public AccountPanel {
public:
    static constexpr char kWaitLogin[] = "#waitLogin";

    void OnLoginClicked();
    void OnRegisterClicked() { accountView->ShowRegisterPanel(); }
    void SetUsernamePassword(std::string_view username, std::string_view password);

private:
    DECLARED(LoginPanel);

    void OnEnable() override;

    Ref<InputField> mUsername;
    Ref<InputField> mPassword;
};

class RegisterPanel : public AccountPanel {
public:
    static constexpr char kWaitRegister[] = "#waitRegister";

    void OnRegisterClicked();
    void OnReturnClicked() { accountView->ShowLoginPanel(); }

private:
    DECLARED(RegisterPanel);

    void ClearInputs();

    Ref<InputField> mUsername;
    Ref<InputField> mPassword;
    Ref<InputField> mPhone;
    /// The password, typed a second time.
    Ref<InputField> mIdentity;
};

class ThirdLoginPanel : public AccountPanel {
public:
    void StartLogin();
};

}  // namespace tyrsk
