/*
 * Decides when to use items from the bag on the player or on a deployed disciple or pet. For each
 * gauge, RunRules compares the fill level with the player's threshold, then checks the cooldown
 * and the buffs that the role already has, and only then looks for an item. The emergency rules of
 * the player skip thresholds and buffs and depend on the cooldown alone. Both ways share the array
 * of last uses, which changes only after a request has been sent.
 */
#include "gameCore/world/player/auto/AutoUseItems.h"

#include <algorithm>
#include <limits>
#include <span>

#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/AutoUseItem.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/BuffRegion.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameProtocal/tyrsk/OwnRole.h"

namespace tyrsk {
namespace {

constexpr int32_t kOwnRole = -1;

struct Gauge {
    ActorAttrType current, maximum;
};

// The order must match the slots of `autoUseData`, because RunRules uses one index for both, and
// index + 1 as the id of the table row.
constexpr std::array<Gauge, AutoUseItemData::kSlotCount> kGauges{{
    {ActorAttrType::HP, ActorAttrType::MaxHP},
    {ActorAttrType::MP, ActorAttrType::MaxMP},
    {ActorAttrType::Spirit, ActorAttrType::SpiritMax},
    {ActorAttrType::Vigour, ActorAttrType::VigourMax},
    {ActorAttrType::Drug, ActorAttrType::DrugMax},
    {ActorAttrType::Eat, ActorAttrType::EatMax},
}};

/// Returns infinity when the role has no such gauge, so that no threshold triggers.
float GetPercent(const BaseRoleSync& role, const Gauge& gauge) {
    const auto value = [&](ActorAttrType type) {
        const auto index = static_cast<size_t>(type);
        return index < role.nAtt.size() ? static_cast<float>(role.nAtt[index]) : 0.0f;
    };
    const float maximum = value(gauge.maximum);
    // For example, 30 of 120 gives 25, which triggers a threshold of 26 but not one of 25.
    return maximum > 0 ? value(gauge.current) * 100 / maximum : std::numeric_limits<float>::infinity();
}

/// Uses the first of these items that is in the bag and does not need a higher level than the player's.
bool TryUseItem(std::span<const int32_t> items, int32_t heroId, bool needTip) {
    for (const int32_t tmplId : items) {
        const auto slot = Cache<ItemRegion>().FindItemByTmplId(Constants::EICT_Bag, tmplId);
        // The level that counts is the player's, even when the item is meant for a disciple or a
        // pet.
        if (!slot || !slot->tmpl() || slot->tmpl()->level > Cache<RoleRegion>().playerRoleLevel()) continue;
        slot->RequestUseCommonItem(heroId, 1, needTip);
        return true;
    }
    return false;
}

}  // namespace

void AutoUseItemRules::RunRules(const BaseRoleSync& roleData, int32_t heroId, int owner, float curTime) {
    const AutoUseItemData& auData = *PlayerSetting::Instance().GetAutoUseItemData(owner);
    const auto hasBuff = [&](int32_t group) { return Cache<BuffRegion>().CheckHaveBuffGroup(group, roleData.dwId); };
    for (int32_t index = 0; index < AutoUseItemData::kSlotCount; ++index) {
        const auto& rule = auData.autoUseData[index];
        if (GetPercent(roleData, kGauges[index]) >= static_cast<float>(rule.threshold)) continue;
        const config::AutoUseItem* row = ReadyRow(index + 1, index, curTime);
        if (!row || std::ranges::any_of(row->buffGroupId, hasBuff)) continue;
        // Without a usable item the cooldown does not start, so the slot is tried again on the
        // next call.
        if (TryUseItem(rule.items, heroId, false)) autoUseItemPreUsedTime[index] = curTime;
    }
}

const config::AutoUseItem* AutoUseItemRules::ReadyRow(int32_t cfgId, int32_t slot, float curTime) const {
    const auto* row = config::AutoUseItem::Find(cfgId);
    // With a last use at 100 and a `cd` of 30, the row is ready again from 130 on. A slot that was
    // not used yet counts as used at 0.
    return row && curTime >= autoUseItemPreUsedTime[slot] + row->cd ? row : nullptr;
}

void AutoUseItem4Player::TryAutoUseItem(float curTime) {
    if (const auto role = Cache<RoleRegion>().PlayerBaseRoleData()) {
        RunRules(*role, kOwnRole, PlayerSetting::kPlayer, curTime);
    }
}

void AutoUseItem4Player::TryAutoUseItem(int32_t cfgId, float curTime) {
    const config::AutoUseItem* row = ReadyRow(cfgId, cfgId, curTime);
    // The second list is tried only if the first yields nothing, so one call requests at most one
    // item.
    if (row && (TryUseItem(row->items, kOwnRole, true) || TryUseItem(row->items2, kOwnRole, true))) {
        autoUseItemPreUsedTime[cfgId] = curTime;
    }
}

void AutoUseItem4Pet::TryAutoUseItem(float curTime) {
    const auto roleData = Cache<RoleRegion>().GetRoleData(dwID);
    if (roleData && roleData->eFightState == Constants::EHS_Fight)
        RunRules(*roleData, dwID, PlayerSetting::kDisciple, curTime);
}

}  // namespace tyrsk
