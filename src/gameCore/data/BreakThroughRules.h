#pragma once

#include <algorithm>

#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameCore/data/RoleRecord.h"

// The rules of a breakthrough that the client and the server share.

namespace tyrsk {

/// The kinds of checkpoint in RoleLevelUp::checkpoint. The stage of a role's breakthrough is EBLT_Devil or EBLT_Thunder
/// while the role still has to face that tribulation.
namespace BreakThroughConstant {
inline constexpr int32_t EBLT_Spirit = 1;
inline constexpr int32_t EBLT_Mp = 2;
inline constexpr int32_t EBLT_Physique = 3;
inline constexpr int32_t EBLT_Devil = 4;
inline constexpr int32_t EBLT_Thunder = 5;
}  // namespace BreakThroughConstant

/// The result codes for which the client does more than show their "E_Error" text.
enum BreakThroughCode : int32_t {
    kBreakCertain = 200,
    kBreakNoChoicesLeft = 204,
    kBreakWrongChoice = 205,
    kBreakManaFailed = 206,
    kBreakGoToMap = 207,
    kBreakSpiritFailed = 208,
    kBreakPhysiqueFailed = 209,
    kBreakSlotsFull = 210,
    kBreakThunderFailed = 212,
    kBreakInSafeArea = 214,
};

/// At this LevelUpProb a breakthrough succeeds without any checkpoints.
inline constexpr int32_t kCertainLevelUpProb = 10000;
/// The countdown before a trial. The trial times that the server sends include this countdown.
inline constexpr int32_t kTrialCountdownSeconds = 5;
/// The BuffTmpl::buffSpecialEffect of the buffs that protect a role from rebirth after a failed breakthrough.
inline constexpr int32_t kBreakPillEffect = 3;

/// A role's chances of success in the three trials, in percent.
struct SuccessRates {
    float spirit = 0, mana = 0, physique = 0;

    /// Calculates the chances from the role's attributes. If a divisor in the level's record is 0, the part of the
    /// chance that needs this divisor is 0.
    static SuccessRates Of(const BaseRoleSync& role) {
        using enum ActorAttrType;
        const auto* lv = config::RoleLevelUp::Find(role.nLevel);
        if (!lv) return {};
        const auto per = [&](ActorAttrType type, int32_t divisor = 1) {
            return divisor != 0 ? float(AttValue(role, type)) / float(divisor) : 0;
        };
        return {
            (per(Inc_Taoist) * 0.01f + per(SpiritMax, lv->spiritTime) / 10 * 0.125f) * 100,
            (per(MaxMP, lv->needMp) * 0.25f + per(MpPurity) * 0.01f) * 100,
            (per(Intensity) * 0.01f + per(MaxHP, lv->att_8) * 0.0625f + per(Physique, lv->blockingNum) * 0.01f) * 100};
    }

    static SuccessRates Shown(const BaseRoleSync& role) {
        const auto [spirit, mana, physique] = Of(role);
        return {std::min(spirit, 100.0f), std::min(mana, 100.0f), std::min(physique, 100.0f)};
    }

    /// Whether all chances reach `least`, a BreakthroughTmpl::passPro. Always true when `least` has fewer than three
    /// entries.
    bool Reach(const std::vector<int32_t>& least) const {
        return least.size() < 3 ||
               (spirit >= float(least[0]) && mana >= float(least[1]) && physique >= float(least[2]));
    }
};

}  // namespace tyrsk
