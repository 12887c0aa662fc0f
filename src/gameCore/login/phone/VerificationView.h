#pragma once

#include "gameCore/ui/GameView.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace tyrsk {

struct NET_S2C_VerifyPhoneResult;

/// Binds a phone to the account: the server sends a code to the number, and the player types it in.
class VerificationView : public GameView {
public:
    void RefreshUI();
    /// Called when the server has sent a code to the phone. The player can request the next one only after a minute.
    void OnGetVerificationCodeRequestSuccess();
    void OnVerifyPhoneResultSuccess(const NET_S2C_VerifyPhoneResult& ret);

private:
    DECLARED(VerificationView);

    bool OnBeforeOpen(const Any& param) override;
    void OnUpdate() override;
    void OnGetVerificationCodeClicked();
    void OnSendVerifyCodeClicked();

    Ref<InputField> mPhoneNumInput;
    Ref<InputField> mVerifyCodeInput;
    Ref<Node> mBtnGetVerifyCode;
    Ref<Label> phoneBindStateInfo;
    Ref<Label> NextGetVerifyCodeWait;
    /// In the time of Time::RealPrecise.
    double nextGetVerifyCodeTime = 0;
    int preShowWaitSeconds = 0;
};

}  // namespace tyrsk
