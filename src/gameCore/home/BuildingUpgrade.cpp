#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/tables/BuildingInfo.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameProtocal/tyrsk/dulm/Home.h"

namespace tyrsk {
namespace {

using config::BuildingInfo;

std::string LevelUpQuestion(const BuildingInfo& grade) {
    std::string text = "升级需要消耗：\n";
    for (size_t i = 0; i < std::min(grade.needItem2.size(), grade.needItemNum2.size()); ++i) {
        if (const auto* item = config::ItemTmpl::Find(grade.needItem2[i]))
            AppendFormat(text, "{0}x{1}、", item->name, grade.needItemNum2[i]);
    }
    AppendFormat(text, "灵石x{0}，\n", grade.upgradeMoney);
    return text + "是否确认？";
}

}  // namespace

void DataPool::RequestBuildLevelUp(const BuildPtr& buildData) {
    if (!buildData) return;
    const BuildingInfo* next = BuildingInfo::Find(buildData->typeId + 1);
    if (next && Cache<RoleRegion>().playerRoleLevel() < next->needLv) return routes::TipKey("BuildUpLevelTip");

    const BuildingInfo* grade = BuildingInfo::Find(buildData->typeId);
    if (!grade) return Logger::Error("BuildingInfo has no building {0}", buildData->typeId);
    MessageBox::Show(LevelUpQuestion(*grade), "确认", "取消", [id = buildData->buildId](uint8_t result, const Any&) {
        if (result == kDialogOk) NetManager::Send(dulm::C2S_BuildLevelUp{.buildId = id});
    });
}

}  // namespace tyrsk
