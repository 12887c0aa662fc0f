#include "gameCore/login/notices/PrivacyView.h"

#include "engine/scene/Declare.h"
#include "engine/scene/Engine.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvents.h"

namespace tyrsk {

namespace {
constexpr char kConsentKey[] = "PrivacyAgreeResult";
constexpr int kAgreed = 1;
}  // namespace

/// Belongs on the label of the consent text. A click on a link opens the page that the link names.
class PrivacyTextClicker : public Component, public ClickHandler {
    void OnPointerClick(const PointerEvent& event) override {
        if (const auto link = GetNode()->Require<Label>()->LinkAt(event.position)) {
            GetNode()->FindInParents<PrivacyView>()->ShowContent(*link);
        }
    }
};

COMPONENT(PrivacyTextClicker, Component) {}

COMPONENT(PrivacyView, Component) {
    FIELD(agreementLayer, policyLayer, content, btn_close, btn_yes, btn_no);
    HANDLER(HideView, OnClickAgree, OnClickDisagree);
}

bool PrivacyView::HasConsent() {
    return Preferences::GetInt(kConsentKey) == kAgreed;
}

void PrivacyView::OnStart() {
    agreementCode = Preferences::GetInt(kConsentKey);
    btn_close->SetActive(agreementCode == kAgreed);
    btn_yes->SetActive(agreementCode != kAgreed);
    btn_no->SetActive(agreementCode != kAgreed);
}

void PrivacyView::ShowView(Callback<> listener) {
    privacyLisenter = std::move(listener);
    SetActive(true);
}

void PrivacyView::HideView() {
    if (curLayer.empty()) {
        SetActive(false);
    } else {
        ShowContent({});
    }
}

void PrivacyView::ShowContent(const std::string& layer) {
    curLayer = layer;
    agreementLayer->SetActive(layer == "agreement");
    policyLayer->SetActive(layer == "policy");
    const bool showsDocument = agreementLayer->IsActive() || policyLayer->IsActive();
    content->SetActive(!showsDocument);
    btn_close->SetActive(showsDocument || agreementCode == kAgreed);
}

void PrivacyView::OnClickAgree() {
    Preferences::SetInt(kConsentKey, kAgreed);
    HideView();
    privacyLisenter();
}

void PrivacyView::OnClickDisagree() {
    Engine::Instance().Quit();
}

}  // namespace tyrsk
