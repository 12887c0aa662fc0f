#include "app/hotfix/IFilterCallbackAdaptor.h"
#include "app/hotfix/api/Api.h"
#include "engine/script/Bind.h"
#include "engine/script/Interpreter.h"
#include "engine/ui/Box.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/trade/BuyConfirmView.h"

namespace tyrsk {
namespace {

void ShowPicker(const ScriptRef& filter) {
    const std::shared_ptr<ItemSelectView::IFilterCallback> adaptor = std::make_shared<IFilterCallbackAdaptor>(filter);
    ItemSelectView::Show(adaptor);
}

BuyConfirmView::BuyHandler BuyHandlerOf(const ScriptRef& function) {
    return {nullptr, [function](int64_t id, int32_t price, int32_t count) {
                if (function) CallScript(function, id, price, count);
            }};
}

}  // namespace

void DefineItemPicker(Interpreter& interpreter) {
    interpreter.Define("ItemSelectView", ScriptValue::Table({{std::string("Show"), Bind(&ShowPicker)}}));
}

SCRIPT_CLASS(BuyConfirmView) {
    script.Static("Open", [](int64_t id, int32_t tmplId, uint8_t coin, int32_t price, int32_t least, int32_t most,
                             bool showLimit, ScriptRef handler) {
        BuyConfirmView::Open(id, tmplId, coin, price, least, most, showLimit, BuyHandlerOf(handler));
    });
    script.Method("Show", [](BuyConfirmView& box, int64_t id, int32_t tmplId, uint8_t coin, int32_t price,
                             int32_t least, int32_t most, bool showLimit, ScriptRef handler) {
        box.Show(id, tmplId, coin, price, least, most, showLimit, BuyHandlerOf(handler));
    });
    script.Static("OpenShortcutBuy", [](int32_t tmplId) { BuyConfirmView::OpenShortcutBuy(tmplId); });
}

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
