// Keys that stand for buttons of the HUD. They are polled here and not through GameQuickKeyManager, which is deaf while
// the left mouse button steers the stick.
#include <utility>

#include "engine/input/Input.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Box.h"
#include "engine/ui/Button.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/PointerRouter.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/player/PlayerController.h"
#include "gameCore/world/player/hud/SkillItem.h"

namespace tyrsk {

class KeyShortcut : public Component {
public:
    bool IsKeyDown() const {
        return bingKey != KeyCode::None && Input::GetKeyDown(bingKey) && !PlayerController::IsTyping();
    }
    /// What a press on the button would hit.
    static const Node* FrontOf(const Node* button) { return HitTest(Box::Of(button)->ScreenRect().Center()); }

    KeyCode bingKey = KeyCode::None;
};

/// Clicks the Button on its node, if a pointer could.
class ShortcutButton : public KeyShortcut {
public:
    /// The name of the view that the button opens. The key also closes the view when it covers the button.
    std::string view;

private:
    void OnUpdate() override {
        if (!IsKeyDown()) return;
        if (GameView* covering = CoveringView()) {
            if (!PointerRouter::Instance().IsNew(covering->GetNode())) covering->Close();
        } else {
            PointerRouter::Instance().ClickByKey(GetNode(), bingKey);
        }
    }

    GameView* CoveringView() const {
        GameView* opened = view.empty() ? nullptr : GameUI::Instance()->FindView(view);
        const Node* front = FrontOf(GetNode());
        return opened && front && front->IsWithin(opened->GetNode()) ? opened : nullptr;
    }
};

/// Holds the SkillItem on its node down for as long as the key is, so that aiming and the long press work alike. A
/// window that covers the button also keeps the key from it: a count typed past its field must not cast.
class SkillItemShortcut : public KeyShortcut {
    void OnCreate() override { skillItem = GetNode()->Require<SkillItem>(); }
    void OnDisable() override { held = false; }

    void OnUpdate() override {
        if (!held && IsKeyDown() && IsReached() && !PointerRouter::Instance().IsNew(GetNode())) {
            held = true;
            skillItem->OnPointerDown({});
        }
        if (held && !Input::GetKey(bingKey)) {
            held = false;
            skillItem->OnPointerUp({});
            if (!Input::LostFocus() && IsReached()) skillItem->OnPointerClick({});
        }
    }

    bool IsReached() const {
        const Node* front = FrontOf(GetNode());
        return front && front->IsWithin(GetNode());
    }

    Ref<SkillItem> skillItem;
    bool held = false;
};

/// Tells why the key does nothing while the button that it stands for is hidden.
class HiddenButtonHint : public KeyShortcut {
public:
    Ref<Node> button;
    std::string textKey;

private:
    void OnUpdate() override {
        if (button->IsActive() || !IsKeyDown()) return;
        const Node* front = FrontOf(button.Get());
        if (!front || !LiesAbove(front, button.Get())) Tip::Show(StringConfig::GetValue(textKey));
    }
};

COMPONENT(KeyShortcut, Component) {
    FIELD(bingKey);
}

COMPONENT(ShortcutButton, KeyShortcut) {
    FIELD(view);
}

COMPONENT(SkillItemShortcut, KeyShortcut) {}

COMPONENT(HiddenButtonHint, KeyShortcut) {
    FIELD(button, textKey);
}

}  // namespace tyrsk
