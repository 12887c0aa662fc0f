#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/ComponentType.h"
#include "engine/script/Bind.h"
#include "engine/ui/Box.h"
#include "gameCore/ui/GameCostConfirmBox.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/LoadByName.h"
#include "gameCore/ui/Redpoint.h"
#include "gameCore/ui/dialogs/MenuPopup.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/dialogs/MessageInputBox.h"
#include "gameCore/ui/tips/GameFloatingFadeTips.h"
#include "gameCore/ui/tips/GameFloatingTips.h"
#include "gameCore/ui/tips/GameTextPopupBox.h"

namespace tyrsk {
namespace {

auto Forward(ScriptRef function) {
    return [function](const auto&... args) { CallScript(function, args...); };
}

GameConfirmBox* GetConfirmBox(GameUI& ui, const std::string& typeName) {
    const ComponentType* type = ComponentType::Find(typeName);
    for (auto* box : ui.GetNode()->AllInChildren<GameConfirmBox>(Inactive::Include)) {
        if (type && type->IsInstance(*box)) return box;
    }
    return nullptr;
}

/// Creates the layout "ui/<name>" below `parent` once its archive has loaded, then calls `loaded` with the layout's
/// root.
void LoadLayout(const std::string& name, Node& parent, const ScriptRef& loaded) {
    if (!IsPlainWord(name)) throw ScriptError("not the name of a layout: " + name);
    LoadLayoutByName(name, &parent, [&parent, loaded](const LayoutTemplate& layout) {
        CallScript(loaded, layout.Instantiate(&parent));
    });
}

}  // namespace

// Scripts reach GameUI's parts, such as mainUINode and menuPopup, as declared fields.
SCRIPT_CLASS(GameUI) {
    script.StaticProperty("Instance", &GameUI::Instance);
    script.Static("LoadLayout", &LoadLayout);
    SCRIPT_METHODS(CloseView, IsViewOpened, TryOpenOtherRoleView, PushRedCheck, OpenRedpoint, CloseRedpoint);
    script.Method("OpenView", [](GameUI& ui, std::string name, Any param) {
        param.HasValue() ? ui.OpenView(name, param) : ui.OpenView(name);
    });
    script.Method("FindView", [](GameUI& ui, std::string name) { return ui.FindView(name); });
    script.Method("GetConfirmBox", &GetConfirmBox);
    script.Method("OpenConfirmBox", [](GameUI& ui, std::string name, ScriptRef setUp) {
        ui.OpenConfirmBox(name, [setUp](GameConfirmBox* box) { return !setUp || CallScript(setUp, box).IsTrue(); });
    });
}

SCRIPT_CLASS(GameView) {
    SCRIPT_PROPERTIES(IsOpened);
}

SCRIPT_CLASS(Redpoint) {
    SCRIPT_METHODS(ChangeKey);
}

SCRIPT_CLASS(MessageBox) {
    script.Static("Show", [](std::string content, ButtonLabel ok, ButtonLabel cancel, ScriptRef callback, Any param) {
        if (!ok && !cancel) return MessageBox::Show(content);
        MessageBox::Show(content, ok, cancel, Forward(callback), param);
    });
}

SCRIPT_CLASS(MessageInputBox) {
    script.Static("Show", [](std::string content, ButtonLabel ok, ButtonLabel cancel, ScriptRef callback, Any param) {
        MessageInputBox::Show(content, ok, cancel, Forward(callback), param);
    });
}

SCRIPT_CLASS(GameConfirmBox) {
    SCRIPT_METHODS(Open, Close);
}

SCRIPT_CLASS(GameCostConfirmBox) {
    script.Method("Init", [](GameCostConfirmBox& box, std::string text, Any content, ScriptRef callback) {
        box.Init(text, content, Forward(callback));
    });
    SCRIPT_METHODS(HideRemind);
}

SCRIPT_CLASS(MenuPopup) {
    script.Method("Show", [](MenuPopup& popup, std::vector<std::string> menus, ScriptRef callback, Any context,
                             Node& src) { popup.Show(menus, Forward(callback), context, src.Require<Box>()); });
    SCRIPT_METHODS(Hide);
}

SCRIPT_CLASS(GameTextPopupBox) {
    script.Method("ShowItem", [](GameTextPopupBox& box, std::string text, std::string corner, Node& src) {
        box.ShowItem(text, corner, src.Require<Box>());
    });
    SCRIPT_METHODS(Hide);
}

SCRIPT_CLASS(GameFloatingTips) {
    script.Method("Show", [](GameFloatingTips& tips, std::string text) { tips.Show(text); });
}

SCRIPT_CLASS(GameFloatingFadeTips) {
    SCRIPT_METHODS(Show);
}

}  // namespace tyrsk
