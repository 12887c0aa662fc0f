#include "gameCore/home/production/ProduceItemCallback.h"

#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/home/production/Production.h"
#include "gameCore/ui/GameUI.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/dulm/Home.h"

namespace tyrsk {

void ProduceItemCallback::Show(int32_t buildId, Operate operate, int32_t num) {
    const std::shared_ptr<IFilterCallback> callback = std::make_shared<ProduceItemCallback>(buildId, operate, num);
    GameUI::Open("ItemSelectView", callback);
}

bool ProduceItemCallback::Serves(const GameItemGrid& grid, Operate operate) {
    if (grid.IsEmpty() || !grid.tmpl() || Cache().FindStallGrid(grid.item()->n64_serial)) return false;
    return grid.tmpl()->special_function ==
           (operate == Operate::Seed ? Constants::ITEM_FUNC_Plant : Constants::ITEM_FUNC_PlantSpeedWater);
}

void ProduceItemCallback::Use(const GameItemGrid& grid, int32_t buildId, Operate operate, int32_t num) {
    if (!Serves(grid, operate)) return;
    if (operate == Operate::Seed) return RequestProduce(buildId, grid.tmpl()->special_function_value_1, num);
    NetManager::Send(dulm::C2S_BuildUseItem{.buildId = buildId, .n64ItemId = grid.item()->n64_serial, .nNum = 1});
}

void ProduceItemCallback::OnSelectItem(const ItemSelectView::Slots* items, const ItemSelectView::Counts*) {
    if (!items) return;
    for (const auto& grid : *items) Use(*grid, buildId, operate, num);
}

}  // namespace tyrsk
