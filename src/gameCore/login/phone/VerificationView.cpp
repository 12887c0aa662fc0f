#include "gameCore/login/phone/VerificationView.h"

#include <algorithm>

#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Strings.h"
#include "Zevrin.CoreModule/Utf16.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/Account.h"

namespace tyrsk {
namespace {

constexpr double kSecondsBetweenCodes = 60;
constexpr int kPhoneDigits = 11;
constexpr int kCodeDigits = 6;

}  // namespace

COMPONENT(VerificationView, GameView) {
    FIELD(mPhoneNumInput, mVerifyCodeInput, mBtnGetVerifyCode, phoneBindStateInfo, NextGetVerifyCodeWait);
    HANDLER(OnGetVerificationCodeClicked, OnSendVerifyCodeClicked);
}

bool VerificationView::OnBeforeOpen(const Any&) {
    RefreshUI();
    return true;
}

void VerificationView::RefreshUI() {
    const int64_t phone = Cache<RoleRegion>().bindPhone();
    phoneBindStateInfo->SetText(phone != 0 ? StringConfig::GetFormatValue("E_Verify_1", phone)
                                           : StringConfig::GetValue("E_Verify_2"));
}

void VerificationView::OnGetVerificationCodeClicked() {
    const std::string& text = mPhoneNumInput->Text();
    if (text.empty()) return Tip::Show(StringConfig::GetValue("E_Verify_6"));
    const auto number = TryParseLong(text);
    if (!number || Utf16Length(text) < kPhoneDigits) return Tip::Show(StringConfig::GetValue("E_Verify_5"));
    NetManager::Send(NET_C2S_VerifyPhone{.n64Number = *number});
}

void VerificationView::OnSendVerifyCodeClicked() {
    const std::string& text = mVerifyCodeInput->Text();
    if (text.empty()) return Tip::Show(StringConfig::GetValue("E_Verify_4"));
    const auto code = TryParseInt(text);
    if (!code || Utf16Length(text) < kCodeDigits) return Tip::Show(StringConfig::GetValue("E_Verify_3"));
    NetManager::Send(NET_C2S_VerifyPhoneKey{.nKey = *code});
}

void VerificationView::OnGetVerificationCodeRequestSuccess() {
    nextGetVerifyCodeTime = Time::RealPrecise() + kSecondsBetweenCodes;
}

void VerificationView::OnVerifyPhoneResultSuccess(const NET_S2C_VerifyPhoneResult& ret) {
    if (ret.n64Phone == 0) return OnGetVerificationCodeRequestSuccess();
    Cache<RoleRegion>().UpdateBindPhone(ret.n64Phone);
    RefreshUI();
    MessageBox::Show(StringConfig::GetValue("E_Verify_8"));
}

void VerificationView::OnUpdate() {
    const int wait = std::max(0, ToInt(nextGetVerifyCodeTime - Time::RealPrecise()));
    if (std::exchange(preShowWaitSeconds, wait) == wait) return;
    NextGetVerifyCodeWait->SetText(wait > 0 ? StringConfig::GetFormatValue("E_Verify_7", wait) : "");
    NextGetVerifyCodeWait->SetActive(wait > 0);
    mBtnGetVerifyCode->SetActive(wait == 0);
}

}  // namespace tyrsk
