#include "app/hotfix/IFilterCallbackAdaptor.h"
#include "app/hotfix/api/Api.h"
#include "engine/script/Bind.h"
#include "engine/script/Interpreter.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {
namespace {

void ShowPicker(const ScriptRef& filter) {
    const std::shared_ptr<ItemSelectView::IFilterCallback> adaptor = std::make_shared<IFilterCallbackAdaptor>(filter);
    GameUI::Instance()->OpenView("ItemSelectView", adaptor);
}

}  // namespace

void DefineItemPicker(Interpreter& interpreter) {
    interpreter.Define("ItemSelectView", ScriptValue::Table({{std::string("Show"), Bind(&ShowPicker)}}));
}

// TODO(trade): open the buy confirmation dialog to the module: Open, Show and OpenShortcutBuy

SCRIPT_CLASS(GameItemPopupBox) {
    script.Method("ShowText", [](GameItemPopupBox& box, std::string title, std::string text, float x, float y) {
        box.ShowText(title, text, {x, y});
    });
    script.Method("Hide", &GameItemPopupBox::Hide);
}

}  // namespace tyrsk
