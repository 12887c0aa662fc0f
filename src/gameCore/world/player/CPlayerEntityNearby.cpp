// Objects near the player: loot, an NPC to talk to, a monster that lends a skill.
#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Time.h"
#include "gameBase/net/NetManager.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/data/SkillIds.h"
#include "gameCore/quests/npc/NearNpcShow.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/GameTextRecords.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/auto/LootFilter.h"
#include "gameCore/world/player/hud/SkillItem.h"
#include "gameCore/world/player/hud/SkillPanel.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/loot/GameLootList.h"
#include "gameProtocal/tyrsk/GroundItems.h"

namespace tyrsk {
namespace {

constexpr float kSecondsPerTick = 1e-7f;
constexpr float kShortestPickupGap = 0.2f, kLongestPickupGap = 1;
/// If the player must wait at least this long to pick up an item, the message does not show the seconds.
constexpr int64_t kLongWaitSeconds = 120;
constexpr float kOperateRange = 1;

/// Returns the configured time between two requests to pick up an item, or between two texts about items, in seconds.
/// Measure it with `Time::Real`, because the system clock may be set back.
float PickupGap() {
    return float(GAMECFG::Instance().pickupGapTicks) * kSecondsPerTick;
}

NearNpcShow* NearNpcButton() {
    const auto ui = GameUI::Instance();
    return ui ? ui->nearNpcShow.Get() : nullptr;
}

}  // namespace

void CPlayerEntity::TryPickupItem() {
    if (Dead()) return;
    if (Time::Real() - prePickupItemTime < std::clamp(PickupGap(), kShortestPickupGap, kLongestPickupGap)) return;

    const DateTime now = ServerTime::Instance().GetUtcTime();
    const bool filtered = IsInAutoFight() || IsInAutoQuest();
    for (const auto& [serial, item] : Scene->LootList->lootsDic) {
        if (filtered && IsFilteredOut(*this, item->tmplID)) continue;
        if (item->showTime > now) {
            ShowPickupError(item->showTime - now);
            continue;
        }
        if (GetSqrMagnitudeToLootItem(item.Get()) > GAMECFG::Instance().pickupRange) continue;
        if (item->IsBelongToPlayer() || now > item->pickUpTime) {
            prePickupItemTime = Time::Real();
            NetManager::Send(NET_SIC_role_pickup_item{serial});
            return;
        }
        ShowPickupError(item->pickUpTime - now);
    }
}

void CPlayerEntity::ShowPickupError(TimeSpan lastTime) {
    if (Time::Real() - preShowPickupErrorTime <= PickupGap()) return;
    preShowPickupErrorTime = Time::Real();
    const auto ui = GameUI::Instance();
    if (!ui || !ui->textRecords) return;
    const int64_t seconds = lastTime.TotalMilliseconds() / TimeSpan::kSecond;
    ui->textRecords->Show(seconds < kLongWaitSeconds ? Format(StringConfig::GetValue("E_Pick_100"), seconds)
                                                     : StringConfig::GetValue("E_Pick_101"));
}

float CPlayerEntity::GetSqrMagnitudeToLootItem(const GameLootItem* item) const {
    const Vec3 offset = GetDistanceTo(item->gridCenterPosition);
    return offset.x * offset.x + offset.z * offset.z;
}

void CPlayerEntity::TryShowNearNpc() const {
    NearNpcShow* const button = NearNpcButton();
    if (!button) return;
    const CEntity* npc = Scene->GetNearNpc(Position(), button->areaRange);
    button->ShowNpc(npc ? npc->monsterTmpl : nullptr);
}

void CPlayerEntity::HideNearNpc() {
    if (NearNpcShow* button = NearNpcButton()) button->ShowNpc(nullptr);
}

void CPlayerEntity::TryShowOperateSkill() const {
    SkillPanel* const bar = SkillPanel::Current();
    if (!bar || !bar->operateSkill) return;
    const CEntity* monster = Scene->GetNearMonster(Position(), kOperateRange);
    const int32_t skillId = monster ? monster->monsterTmpl->bindingSkill : 0;
    // Setting the same skill again would restart its cooldown animation.
    if (ShortId(bar->operateSkill->skillId()) != ShortId(skillId)) bar->RefreshOpetateSkill(skillId);
}

void CPlayerEntity::HideOperateSkill() {
    if (SkillPanel* bar = SkillPanel::Current()) bar->RefreshOpetateSkill(0);
}

}  // namespace tyrsk
