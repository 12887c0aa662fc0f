#include "gameCore/login/LoginScene.h"

#include "Zevrin.CoreModule/Events.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Tasks.h"
#include "engine/system/CredentialStore.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/login/LoginDataCache.h"
#include "gameCore/login/account/AccountEncrypt.h"
#include "gameCore/login/account/AccountRequest.h"
#include "gameCore/login/account/AccountView.h"
#include "gameCore/login/notices/LoginNoticeView.h"
#include "gameCore/login/notices/PrivacyView.h"
#include "gameCore/login/sdk/SDKCallBack.h"
#include "gameCore/login/sdk/SDKImpl.h"
#include "gameCore/login/servers/ServerListView.h"
#include "gameCore/ui/AppGUI.h"
#include "gameCore/ui/DescView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/MakeSelection.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/dialogs/MessageInputBox.h"
#include "gameCore/ui/dialogs/Waitting.h"
#include "gameCore/ui/tips/PointerTips.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {

COMPONENT(LoginScene, NetEventListener) {
    FIELD(mMainPanel, mAccountView, mServerListView, mSelectInfo, mSelectAreaName, mSelectServName, mSelectServState);
    FIELD(mRecordView, mRoleView);
    OPTIONAL(mNoticeView, mPrivacyView, btn_logout);
    HANDLER(OnChangeServClicked, OnEnterGameClicked, OnSwitchAccountClicked, OnLogoutClicked);
    HANDLER(ShowMainView, ShowRoleView, TryShowNoticeView, TryShowPrivacyView);
}

namespace {

/// After a logout, the SDK needs this time before the next login.
constexpr float kSdkLogoutSeconds = 1;
constexpr int32_t kAntiAddictionMayPlay = 500;

struct StartCount : Singleton<StartCount> {
    int times = 0;
};

/// Closes the dialogs that are not part of GameUI. Otherwise the next player would see the last player's questions.
void CloseLastingDialogs() {
    const Ref<AppGUI> app = AppGUI::Instance();
    MessageBox::CloseAll();
    app->MessageInputBoxView()->ClearAll();
    app->MakeSelectionView()->ClearAll();
    app->WaitingView()->Clear();
    DescView::Hide();
    Raise(TooltipDismissed{});
}

}  // namespace

int LoginScene::EnterLoginSceneTimes() {
    return StartCount::Instance().times;
}

void LoginScene::OnCreate() {
    HideCustomAccountView();
    ShowLogoutButton(false);
}

void LoginScene::OnStart() {
    NetEventListener::OnStart();
    if (const auto* servers = CustomServerlistData::Instance()) SetSelectServer(servers->GetDefaultSelectServer());
    mServerListView->InitView();
    if (GameUI::Instance()) CloseLastingDialogs();
    GameUI::DestoryInstance();
    AbandonRoad();

    if (++StartCount::Instance().times == 1) {
        ShowAccountView();
        TryShowNoticeView();  // above the account view, so that Escape closes it first
    } else {
        ReloginShowAccountView(false);
    }
    TryShowPrivacyView(!PrivacyView::HasConsent());  // last, so that it gets the keys
}

void LoginScene::OnDestroy() {
    ReleaseGate();
    NetEventListener::OnDestroy();
}

// Views

void LoginScene::ShowAccountView() {
    ShowCustomAccountView();
    mServerListView->CloseView();
}

void LoginScene::ShowCustomAccountView() {
    mAccountView->ShowLoginPanel();
}

void LoginScene::HideCustomAccountView() {
    mAccountView->CloseView();
}

void LoginScene::ShowServerListView() {
    HideCustomAccountView();
    mServerListView->SetActive(true);
}

void LoginScene::ShowLogoutButton(bool show) {
    if (btn_logout) btn_logout->SetActive(show);
}

void LoginScene::ShowRecordView() {
    mRecordView->SetActive(true);
    mMainPanel->SetActive(false);
}

void LoginScene::ShowRoleView() {
    mRecordView->SetActive(false);
    mRoleView->SetActive(true);
}

void LoginScene::ShowMainView() {
    AbandonRoad();  // otherwise a late reply would still take the player into the game
    mRecordView->SetActive(false);
    mRoleView->SetActive(false);
    mMainPanel->SetActive(true);
}

void LoginScene::TryShowNoticeView() {
    const auto* servers = CustomServerlistData::Instance();
    if (mNoticeView && servers && !servers->noticeInfo.empty()) mNoticeView->ShowView();
}

void LoginScene::TryShowPrivacyView(bool forceOpen) {
    if (mPrivacyView && forceOpen) mPrivacyView->ShowView();
}

void LoginScene::SetSelectServer(const ServItemData* server) {
    currentSelectServ = server ? std::optional(*server) : std::nullopt;
    mSelectInfo->SetActive(server != nullptr);
    if (!server) return;
    mSelectServState->SetState(server->status);
    mSelectServName->SetText(server->name);
    mSelectAreaName->SetText(server->zoneName);
}

void LoginScene::OnEnterGameClicked() {
    if (LoginDataCache::Instance().HadNoLoginedData()) {
        Tip::Show("无登录数据");
        ShowAccountView();
    } else if (!currentSelectServ) {
        ShowServerListView();
    } else {
        RequestEnterGame();
    }
}

// The account

void LoginScene::ReloginShowAccountView(bool bSwitch) {
    if (!LoginDataCache::Instance().HadNoLoginedData()) {
        if (!SDKImpl::Instance().IsUseSDKLogin()) {
            ForgetAccount();
        } else if (bSwitch) {
            SDKImpl::Instance().DoLogout();
            After(kSdkLogoutSeconds, [this] { ShowAccountView(); });
            return;
        }
    }
    ShowAccountView();
}

void LoginScene::ForgetAccount() {
    ShowMainView();
    ShowLogoutButton(false);
    LoginDataCache::Instance().ClearLoginedData();
}

void LoginScene::OnSDKLoginSuccess(const std::string& loginInfo) {
    LoginResponse response;
    if (!SDKCallBack::ParseLoginInfo(loginInfo, response.userId, response.token)) return;

    // Log out the old account first, because its connection must not serve the new one.
    const LoginResponse* current = LoginDataCache::Instance().GetLoginedData();
    if (current && current->userId != response.userId) ForgetAccount();
    LoginDataCache::Instance().SetLoginedData(std::move(response));
    HideCustomAccountView();
}

void LoginScene::OnSDKLoginFailed(const std::string& code) {
    Logger::Warn("login failed: {0}", code);
    MessageBox::Show("登录失败!");
}

void LoginScene::OnSDKLogout(const std::string&) {
    ForgetAccount();
}

void LoginScene::OnAntiAddictionCallBack(int32_t code, const std::string&) {
    if (code == kAntiAddictionMayPlay) {
        HideCustomAccountView();
        OnEnterGameClicked();
    } else {
        ForgetAccount();
        Logger::Debug("错误码=>{0}", code);
    }
}

void LoginScene::OnLogoutClicked() {
    const auto onAnswer = [this](uint8_t result, const Any&) {
        if (result != kDialogOk) return;
        const std::string username = CredentialStore::Get(kUsernameCredential);
        const std::string password = CredentialStore::Get(kPasswordCredential);
        if (!username.empty() && !password.empty()) StartLogout(username, password);
    };
    MessageBox::Show(StringConfig::GetValue("E_Login_25"), "确定", "取消", {this, onAnswer});
}

void LoginScene::StartLogout(const std::string& username, const std::string& password) {
    SendAccountRequest<ResultResponse>(
        this, kWaitLogout,
        [&](int64_t timeFactor, const std::string& checksum) {
            return AccountEncrypt::EncryptLogout(timeFactor, {.username = username, .password = password}, checksum);
        },
        [this](const ResultResponse& reply, int64_t) {
            if (reply.errorCode == 0) {
                OnLogoutSuccessed();
            } else {
                OnLogoutSFailed(reply.info);
            }
        });
}

void LoginScene::OnLogoutSuccessed() {
    CredentialStore::Remove(kUsernameCredential);
    CredentialStore::Remove(kPasswordCredential);
    ForgetAccount();
    ReloginShowAccountView(true);
}

void LoginScene::OnLogoutSFailed(const std::string& info) {
    Tip::Show(IsBlank(info) ? "注销失败，请稍后再试" : info);
}

}  // namespace tyrsk
