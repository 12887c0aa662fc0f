#pragma once

#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/IconImage.h"

namespace config {
struct ItemTmpl;
}

namespace engine {
class Label;
}

namespace tyrsk {

/// Shows an item template, for example as a reward or a cost: `<ItemTmplSlot>`. A click opens the item's tooltip, if
/// the item has a description.
class ItemTmplImage : public Component, public ClickHandler {
public:
    void SetTmplAndNum(int32_t tmplId, int64_t num);
    /// Does not change the background.
    void SetItemTmpl(int32_t id);
    void SetItemTmpl(const config::ItemTmpl* tmpl);
    void SetItemNumShow(int64_t num);
    void SetNumColor(const Color& color);
    void SetImageColor(const Color& color);

private:
    DECLARED(ItemTmplImage);

    void OnPointerClick(const PointerEvent& event) override;
    void Refresh();
    void RefreshIcon();
    void RefreshBackground();

    // All optional
    Ref<Image> background, iconImage;
    Ref<Label> itemName, itemNum;
    Ref<IconImageGlowShow> glowShow;
    Ref<StateImage> itemLvShow;
    SpritePtr defaultIconSprite;

    const config::ItemTmpl* itemTmpl = nullptr;
};

}  // namespace tyrsk
