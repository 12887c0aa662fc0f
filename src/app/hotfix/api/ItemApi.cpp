#include "app/hotfix/IFilterCallbackAdaptor.h"
#include "app/hotfix/api/Api.h"
#include "engine/script/Bind.h"
#include "engine/script/Interpreter.h"
#include "engine/ui/Box.h"
#include "gameConfigs/tables/ItemTmpl.h"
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
    script.Method("ShowItem", [](GameItemPopupBox& box, const ScriptValue& item, Node& src) {
        const Box* beside = src.Require<Box>();
        if (RecordObject::Of(item)) return box.ShowItem(&Native<const config::ItemTmpl>(item), beside);
        box.ShowItem(FromScript<std::shared_ptr<GameItemGrid>>(item), nullptr, beside);
    });
    script.Method("Hide", &GameItemPopupBox::Hide);
}

}  // namespace tyrsk
