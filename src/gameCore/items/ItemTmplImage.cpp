#include "gameCore/items/ItemTmplImage.h"

#include "Zevrin.CoreModule/Strings.h"
#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameBase/archives/SpriteAtlasMgr.h"
#include "gameBase/tools/NumberUtil.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

namespace {

constexpr int kDigitsToAUnit = 4;

}  // namespace

COMPONENT(ItemTmplImage, Component) {
    OPTIONAL(background, iconImage, itemName, itemNum, glowShow, itemLvShow);
    FIELD(defaultIconSprite);
}

void ItemTmplImage::SetTmplAndNum(int32_t tmplId, int64_t num) {
    SetItemTmpl(tmplId);
    SetItemNumShow(num);
}

void ItemTmplImage::SetItemTmpl(int32_t id) {
    if (itemTmpl && itemTmpl->id == id) return;
    itemTmpl = config::ItemTmpl::Find(id);
    Refresh();
}

void ItemTmplImage::SetItemTmpl(const config::ItemTmpl* tmpl) {
    if (std::exchange(itemTmpl, tmpl) == tmpl) return;
    Refresh();
    RefreshBackground();
}

void ItemTmplImage::SetItemNumShow(int64_t num) {
    if (itemNum) itemNum->SetText(NumberUtil::TurnNumber(num, kDigitsToAUnit));
}

void ItemTmplImage::SetNumColor(const Color& color) {
    if (itemNum) itemNum->SetColor(color);
}

void ItemTmplImage::SetImageColor(const Color& color) {
    if (iconImage) iconImage->SetColor(color);
}

void ItemTmplImage::Refresh() {
    if (glowShow) glowShow->SetGlow(itemTmpl ? itemTmpl->glow : 0);
    if (itemLvShow) itemLvShow->SetState(itemTmpl ? itemTmpl->tipsType : 0);
    if (itemName) itemName->SetText(itemTmpl ? itemTmpl->name : "");
    RefreshIcon();
}

void ItemTmplImage::RefreshIcon() {
    if (!iconImage) return;
    const int32_t icon = itemTmpl ? itemTmpl->icon : 0;
    iconImage->SetSprite(icon == 0 && defaultIconSprite
                             ? defaultIconSprite
                             : SpriteAtlasMgr::InitInstance().GetSprite("icons_atlas_item", icon));
}

void ItemTmplImage::RefreshBackground() {
    if (background) background->SetEnabled(!itemTmpl || itemTmpl->icon != 0 || !IsBlank(itemTmpl->desc));
}

void ItemTmplImage::OnPointerClick(const PointerEvent&) {
    const auto ui = GameUI::Instance();
    if (itemTmpl && !IsBlank(itemTmpl->desc) && ui && ui->itemPopupBox)
        ui->itemPopupBox->ShowItem(itemTmpl, Box::Of(GetNode()));
}

}  // namespace tyrsk
