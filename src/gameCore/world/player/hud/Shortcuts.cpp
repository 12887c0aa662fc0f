// Keys that stand for buttons of the HUD. They are polled here and not through GameQuickKeyManager, which is deaf while
// the left mouse button steers the stick.
#include <utility>

#include "engine/input/Input.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Box.h"
#include "engine/ui/Button.h"
#include "engine/ui/HitTest.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameViewManager.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/player/PlayerController.h"
#include "gameCore/world/player/hud/SkillItem.h"

namespace tyrsk {

class KeyShortcut : public Component {
public:
    bool IsKeyDown() const {
        return bingKey != KeyCode::None && Input::GetKeyDown(bingKey) && !PlayerController::IsTyping();
    }

    KeyCode bingKey = KeyCode::None;
};

/// Clicks the Button on its node.
class ShortcutButton : public KeyShortcut {
    void OnUpdate() override {
        if (IsKeyDown()) GetNode()->Require<Button>()->OnPointerClick({});
    }
};

/// Holds the SkillItem on its node down for as long as the key is, so that aiming and the long press work alike. A
/// window that covers the button also keeps the key from it: a count typed past its field must not cast.
class SkillItemShortcut : public KeyShortcut {
    void OnCreate() override { skillItem = GetNode()->Require<SkillItem>(); }
    void OnDisable() override { held = false; }

    void OnUpdate() override {
        if (!held && IsKeyDown() && !IsCovered()) {
            held = true;
            skillItem->OnPointerDown({});
        }
        if (held && !Input::GetKey(bingKey)) {
            held = false;
            skillItem->OnPointerUp({});
            if (!Input::LostFocus()) skillItem->OnPointerClick({});
        }
    }

    bool IsCovered() const {
        const Node* hit = HitTest(Box::Of(GetNode())->ScreenRect().Center());
        return !hit || !hit->IsWithin(GetNode());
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
        if (button->IsActive() || !IsKeyDown() || GameUI::Instance()->viewManager->IsHasOpenedView()) return;
        Tip::Show(StringConfig::GetValue(textKey));
    }
};

COMPONENT(KeyShortcut, Component) {
    FIELD(bingKey);
}

COMPONENT(ShortcutButton, KeyShortcut) {}

COMPONENT(SkillItemShortcut, KeyShortcut) {}

COMPONENT(HiddenButtonHint, KeyShortcut) {
    FIELD(button, textKey);
}

}  // namespace tyrsk
