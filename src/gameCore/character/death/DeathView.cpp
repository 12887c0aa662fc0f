#include "gameCore/character/death/DeathView.h"

#include <utility>

#include "engine/anim/SkeletonGraphic.h"
#include "engine/scene/Declare.h"
#include "engine/text/RichText.h"
#include "engine/ui/Label.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameCore/character/Calendar.h"
#include "gameCore/character/death/DeadNotifyView.h"
#include "gameCore/character/death/RebirthSelectTalentView.h"
#include "gameCore/character/figures/UIResMgr.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/entity/avatar/GameAvatarSkin.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/OwnRole.h"

namespace tyrsk {
namespace {

using Record = dulm::S2C_RoleDeadRecord;

std::string DateText(int64_t day) {
    return Format("第{0}年 {1}月", day / kDaysPerYear + 1, day % kDaysPerYear / kDaysPerMonth + 1);
}

/// A line about an event at the time when the leader was `age` days old.
std::string Line(const Record& recv, int32_t age, const std::string& event) {
    const int64_t day = int64_t{recv.nBirthTime} + age - recv.nBirthAge;
    return Format("\n{0},{1}岁,{2}", DateText(day), age / kDaysPerYear, event);
}

std::string Breakthroughs(const Record& recv, int32_t lastLevel) {
    std::string text;
    for (size_t i = 0; i < recv.nLevelAge.size(); ++i) {
        const config::RoleLevelUp* level = config::RoleLevelUp::configs().At(i);
        if (!level || level->id > lastLevel) break;
        if (level->isRecord <= 0) continue;
        const char* key = level->isRecord == 1 ? "TipX_2" : "TipX_3";
        text += Line(recv, recv.nLevelAge[i], StringConfig::GetFormatValue(key, level->lvDes));
    }
    return text;
}

std::string CauseOfDeath(const Record& recv, const config::RoleLevelUp& level) {
    switch (recv.byDeadType) {
        case Constants::EADT_Life: return StringConfig::GetValue("TipX_4");
        case Constants::EADT_LevelBreak: return StringConfig::GetFormatValue("TipX_5", level.lvDes);
        case Constants::EADT_BreakSpirit: return StringConfig::GetValue("E_Error_208");
        case Constants::EADT_BreakMp: return StringConfig::GetValue("E_Error_206");
        case Constants::EADT_BreakPhysique: return StringConfig::GetValue("E_Error_209");
        case Constants::EADT_KillSelf: return StringConfig::GetValue("TipX_10");
        case Constants::EADT_Fight: {
            const CEntity* killer = GameScene::FindUnit(recv.dwKillId);
            return killer ? StringConfig::GetFormatValue("TipX_11", killer->actorName)
                          : StringConfig::GetValue("TipX_9");
        }
        default: return "";
    }
}

/// A rebirth with one root of each basic element, and no talents.
dulm::C2S_RoleReborn PlainRebirth() {
    return {.cfr = {.nRoot = 5, .nRootType = {1, 2, 3, 4, 5}}};
}

}  // namespace

COMPONENT(DeathView, GameView) {
    FIELD(descText, deadText, costText, roleSkeleton);
    HANDLER(OnSelectTalentClick, OnResetGameClicked);
}

void DeathView::Show(const dulm::S2C_RoleDeadRecord& record) {
    GameUI::Open("DeathView", record);
}

void DeathView::OnCreate() {
    ListenOnlyWhileShown();
    Cache<RoleRegion>().AddRoleDataListener(this);
}

bool DeathView::OnBeforeOpen(const Any& param) {
    const Record* recv = ParamAs<Record>(param);
    if (!recv || !Cache<RoleRegion>().PlayerRoleAttData()) return false;
    SetSendAndTotalCost(0, std::nullopt);
    WriteRecord(*recv);
    DrawFigure();
    return true;
}

void DeathView::SetSendAndTotalCost(int32_t totalCost, std::optional<dulm::C2S_RoleReborn> send) {
    this->totalCost = totalCost;
    this->send = std::move(send);
    costText->SetText(Format("{0}点功德", totalCost));
}

void DeathView::WriteRecord(const Record& recv) {
    birthNum = recv.nBirthNum;
    reachedLevel = config::RoleLevelUp::Find(Cache<RoleRegion>().playerRoleLevel());
    if (!reachedLevel) return;
    descText->SetText(AsWritten(Cache<RoleRegion>().playerRoleName()) +
                      StringConfig::GetFormatValue("TipX_1", DateText(recv.nBirthTime)) +
                      Breakthroughs(recv, reachedLevel->id) +
                      Line(recv, Cache<RoleRegion>().PlayerBaseRoleData()->nAge, CauseOfDeath(recv, *reachedLevel)));
    Redraw();
}

void DeathView::Redraw() {
    const auto player = Cache<RoleRegion>().PlayerRoleAttData();
    if (!reachedLevel || !player) return;
    deadText->SetText(StringConfig::GetFormatValue("TipX_6", birthNum, reachedLevel->lvDes, reachedLevel->meritsRewards,
                                                   player->nMerit));
}

void DeathView::DrawFigure() {
    const auto role = Cache<RoleRegion>().PlayerBaseRoleData();
    const UIResMgr* figures = UIResMgr::Instantce();
    Skeleton& skeleton = roleSkeleton->GetSkeleton();
    skeleton.SetData(figures ? figures->GetRoleSkeletonAssets(role->bySex) : nullptr);
    if (!skeleton.Data()) return;
    skeleton.Initialize();
    ApplyAppearance(skeleton, std::span<const int16_t>(role->nAppearance));
    skeleton.SetAnimation("act_die", false);
}

void DeathView::OnSelectTalentClick() {
    RebirthSelectTalentView::Show(*this);
}

void DeathView::OnResetGameClicked() {
    const auto player = Cache<RoleRegion>().PlayerRoleAttData();
    if (totalCost > 0 && (!player || player->nMerit < totalCost)) return Tip::Show("功德不足");
    if (NetManager::Send(send.value_or(PlainRebirth()))) {
        Cache<RoleRegion>().sDeadRecord.reset();
        DeadNotifyView::OnRebirthRequested();
    }
    Close();
}

}  // namespace tyrsk
