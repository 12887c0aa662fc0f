#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "gameBase/Prelude.h"

namespace engine {
class Button;
}

namespace tyrsk {

/// Asks for the player's consent. Two links open the user agreement and the privacy policy.
class PrivacyView : public Component {
public:
    /// Returns whether the player has agreed, now or at an earlier start.
    static bool HasConsent();

    /// `listener` is called when the player has agreed.
    void ShowView(Callback<> listener = {});
    /// Returns from a document to the consent page. On the consent page, closes the window.
    void HideView();
    /// `layer` is "agreement", "policy", or "" for the consent page.
    void ShowContent(const std::string& layer);
    void OnClickAgree();
    /// Quits the application.
    void OnClickDisagree();

private:
    DECLARED(PrivacyView);

    void OnStart() override;

    Ref<Node> agreementLayer;
    Ref<Node> policyLayer;
    Ref<Node> content;
    Ref<Button> btn_close;
    Ref<Button> btn_yes;
    Ref<Button> btn_no;
    /// The consent as it was stored when the window started.
    int agreementCode = 0;
    std::string curLayer;
    Callback<> privacyLisenter;
};

}  // namespace tyrsk
