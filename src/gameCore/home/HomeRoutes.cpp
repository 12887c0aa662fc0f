#include "gameBase/UIKit/Countdown.h"
#include "gameConfigs/tables/Forging.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/BuildUtil.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/ForceRegion.h"
#include "gameCore/data/regions/FormulaRegion.h"
#include "gameCore/data/regions/SpellMatrixRegion.h"
#include "gameCore/home/production/SelectProduceView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/Force.h"
#include "gameProtocal/tyrsk/dulm/Formations.h"
#include "gameProtocal/tyrsk/dulm/Home.h"

namespace tyrsk::routes {

// Family. ForceRegion and DataPool share one record

ROUTE(dulm::S2C_InitForceData) {
    const auto force = std::make_shared<dulm::ForceData>(msg.data);
    DataPool::Instance().AddOrUpdateForceData(force);
    Cache<ForceRegion>().InitForceData(force);
    DataPool::Instance().AddForceBuildData(msg.data);
}

ROUTE(dulm::S2C_UpdateForceData) {
    const auto force = std::make_shared<dulm::ForceData>(msg.data);
    Cache<ForceRegion>().UpdateForceData(force);
    DataPool::Instance().AddOrUpdateForceData(force);
    DataPool::Instance().AddForceBuildData(msg.data);
}

ROUTE(S2C_UpdateForceSingleData) {
    Cache<ForceRegion>().UpdateForceSingleData(msg);
    DataPool::Instance().UpdateForceData(Cache<ForceRegion>().playerForceData());
}
ROUTE(dulm::S2C_SetHomeModel) {
    Cache<ForceRegion>().UpdateHomeModel(msg);
}
ROUTE(dulm::S2C_ShowError) {
    ErrorTip("E_Error", msg.error);
}

// Buildings

ROUTE(dulm::S2C_UpdateBuildData) {
    DataPool::Instance().AddOrUpdateBuildData(msg.data);
}
ROUTE(dulm::S2C_UpdateRemoteBuild) {
    DataPool::Instance().SetOtherRoleBuilding(msg.sInfo);
}
ROUTE(dulm::S2C_CreateBuild) {
    DataPool::Instance().OnBuildAnswered();
    RefusedAboveZero("Build", msg.error);
}
ROUTE(dulm::S2C_RemoveBuild) {
    DataPool::Instance().RemoveBuildData(msg.buildId);
}
ROUTE(dulm::S2C_BuildChangePos) {
    DataPool::Instance().ChangeBuildPosition(msg.buildId, msg.x, msg.z);
}

ROUTE(dulm::S2C_BuildUseItem) {
    if (RefusedAboveZero("E_Error", msg.nError)) return;
    const auto build = DataPool::Instance().TryGetBuildData(msg.buildId);
    if (!build || !BuildUtil::IsBuildType(build->typeId, BuildTypeEnum::Farmland)) return;
    const auto* crop = config::Forging::Find(build->produceId);
    const auto* used = config::ItemTmpl::Find(msg.dwItemId);
    if (!crop || !used) return;
    Tip::Show(Format("{0}受到了{1}效果，成长加速{2}", crop->label1, used->name,
                     Countdown::SecondsToDay(used->special_function_value_1)));
}

// Production

ROUTE(dulm::S2C_InitProduceInfo) {
    DataPool::Instance().UpdateProduceDegree(msg);
}

ROUTE(dulm::S2C_InitProduceFormula) {
    if (!msg.produceId.empty()) Cache<FormulaRegion>().InitFormulas(msg.produceId);
}

ROUTE(dulm::S2C_AddProduceFormula) {
    if (msg.produceId > 0) Cache<FormulaRegion>().AddFormula(msg.produceId);
    if (auto* view = GameUI::Loaded<SelectProduceView>()) view->RefreshHeld();
}

// Formations

ROUTE(dulm::S2C_InitZhenFa) {
    Cache<SpellMatrixRegion>().SetSpellMatrix(msg);
}
ROUTE(dulm::S2C_UpdateZhenFa) {
    Cache<SpellMatrixRegion>().AddOrUpdatespellMatrix(msg);
}
ROUTE(dulm::S2C_ChangeZhenFaPkState) {
    Cache<SpellMatrixRegion>().UpdatePkState(msg);
}

ROUTE(dulm::S2C_RemoveZhenFa) {
    if (!RefusedAboveZero("E_Error", msg.nError)) Cache<SpellMatrixRegion>().RemovespellMatrix(msg.nId);
}

}  // namespace tyrsk::routes
