#pragma once

#include "gameCore/items/ItemTooltipBox.h"

namespace tyrsk {

/// The item tooltip, GameUI's `itemPopupBox`. AppGUI has another one, for plain texts.
class GameItemPopupBox : public ItemTooltipBox {
public:
    static constexpr int32_t kMenuFlagPutToWare = 1 << 0;
    static constexpr int32_t kMenuFlagPutToBag = 1 << 1;
    static constexpr int32_t kMenuFlagUse = 1 << 2;
    static constexpr int32_t kMenuFlagEquip = 1 << 3;
    static constexpr int32_t kMenuFlagUnequip = 1 << 4;
    static constexpr int32_t kMenuFlagDisplay = 1 << 5;
    static constexpr int32_t kMenuFlagSell = 1 << 6;
    static constexpr int32_t kMenuFlagShelf = 1 << 7;
    static constexpr int32_t kMenuFlagDecompose = 1 << 8;
    static constexpr int32_t kMenuFlagGem = 1 << 9;
    static constexpr int32_t kMenuFlagSplit = 1 << 10;
    static constexpr int32_t kMenuFlagDrop = 1 << 11;
    static constexpr int32_t kMenuFlagLearn = 1 << 12;
    static constexpr int32_t kMenuFlagSetFaBao = 1 << 13;

    /// Opens at `sp`, towards the middle of the screen. Does nothing when both texts are empty.
    void ShowText(std::string_view tittle, std::string_view desc, Vec2 sp, int32_t menuFlags = 0,
                  const Any& context = {});
    bool IsPointerOverUIObject(Vec2 screenPoint) const;

private:
    std::optional<Action> ActionOf(int32_t menuIndex) const override;
    std::string Introduction(const config::ItemTmpl& tmpl) const override;

private:
    void OnCreate() override;
};

/// GameUI's `itemCompareBox`, which shows the worn equipment. Without a menu, it opens to the left of a tooltip with
/// the same placement.
class GameItemCompareBox : public ItemTooltipBox {
public:
    static constexpr int32_t kMenuFlagPutToWare = 1 << 0;
    static constexpr int32_t kMenuFlagPutToBag = 1 << 1;
    static constexpr int32_t kMenuFlagUse = 1 << 2;
    static constexpr int32_t kMenuFlagEquip = 1 << 3;
    static constexpr int32_t kMenuFlagUnequip = 1 << 4;
    static constexpr int32_t kMenuFlagDisplay = 1 << 5;
    static constexpr int32_t kMenuFlagSell = 1 << 6;
    static constexpr int32_t kMenuFlagDrop = 1 << 7;
    static constexpr int32_t kMenuFlagSplit = 1 << 8;

private:
    std::optional<Action> ActionOf(int32_t menuIndex) const override;
    std::string Introduction(const config::ItemTmpl& tmpl) const override;
    float Shift() const override { return menuShowFlag == 0 ? 1 : 0; }
};

/// Hides both of GameUI's boxes: itemPopupBox and itemCompareBox.
void HideItemTooltips();

}  // namespace tyrsk
