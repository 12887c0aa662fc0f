#include "gameCore/home/production/ProduceItemCallback.h"

#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/dulm/Home.h"

namespace tyrsk {

void ProduceItemCallback::SetBuild(int32_t id, Operate what, int32_t count, bool selectNum) {
    buildId = id;
    operate = what;
    num = count;
    supportSelectNum = selectNum;
}

void ProduceItemCallback::Show(int32_t buildId, Operate operate, int32_t num, bool supportSelectNum) {
    const auto produceItemCallback = std::make_shared<ProduceItemCallback>();
    produceItemCallback->SetBuild(buildId, operate, num, supportSelectNum);
    ItemSelectView::Show(produceItemCallback);
}

bool ProduceItemCallback::IsSuitable(const GameItemGrid& grid, Operate operate) {
    if (grid.IsEmpty() || !grid.tmpl() || Cache<StallRegion>().FindStallGrid(grid.item()->n64_serial)) return false;
    return grid.tmpl()->special_function ==
           (operate == Operate::Seed ? Constants::ITEM_FUNC_Plant : Constants::ITEM_FUNC_PlantSpeedWater);
}

void ProduceItemCallback::Use(const GameItemGrid& grid, int32_t buildId, Operate operate, int32_t num) {
    if (!IsSuitable(grid, operate)) return;
    if (operate == Operate::Seed) return RequestProduce(buildId, grid.tmpl()->special_function_value_1, num);
    NetManager::Send(
        dulm::C2S_BuildUseItem{.buildId = buildId, .n64ItemId = grid.item()->n64_serial, .nNum = int16_t(num)});
}

void ProduceItemCallback::OnSelectItem(const ItemSelectView::Slots* items, const ItemSelectView::Counts* nums) {
    if (!items) return;
    for (size_t i = 0; i < items->size(); ++i) {
        const int32_t poured = supportSelectNum ? nums->at(i) : 1;
        Use(*(*items)[i], buildId, operate, operate == Operate::Seed ? num : poured);
    }
}

}  // namespace tyrsk
