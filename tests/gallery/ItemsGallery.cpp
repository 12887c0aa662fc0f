#include "gallery/Gallery.h"
#include "gameCore/items/BatchOperationConfirmView.h"
#include "support/game/ItemsTest.h"

namespace tyrsk {
namespace {

using support::ItemsTest;

GALLERY_WITH(ItemsTest, BagView) {
    OpenView("BagView");
    Picture("plain");
    Inspect(kTreasureMap);
    Picture("map");
    Inspect(kCrown);
    Picture("suit");
    Click("BagView/阵法");
    Advance(0.5f);
    Picture("empty");
    Click("BagView/全部");
    Inspect(kFrostSword);
}

GALLERY_WITH(ItemsTest, WareView) {
    OpenView("BagView");
    OpenView("WareView");
    Inspect(kHide, "WareView");
}

GALLERY_WITH(ItemsTest, UseItemRemind) {
    Gain(kQiPill, 3);
}

GALLERY(BatchOperationConfirmView) {
    BatchOperationConfirmView::Open("批量使用", "使用", "取消", 20, 1, {});
    Click("more");
}

}  // namespace
}  // namespace tyrsk
