#include "gallery/Gallery.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/items/GameItemSplitView.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "support/core/Tables.h"

namespace tyrsk {
namespace {

GALLERY(GameItemSplitView) {
    support::AddRecords<config::ItemTmpl>(R"({"id": 1})");
    const auto stack = std::make_shared<GameItemGrid>(Constants::EICT_Bag, 0);
    stack->Init(tagItem{.dw_data_id = 1, .n16Num = 20});
    GameItemSplitView::Show(stack);
}

}  // namespace
}  // namespace tyrsk
