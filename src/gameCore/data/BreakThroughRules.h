#pragma once

#include <algorithm>

#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameCore/data/RoleRecord.h"

// What the client and a server must agree on in a breakthrough.

namespace tyrsk {

/// The kinds of checkpoint, as in RoleLevelUp::checkpoint. The last two are also the stages of a role that awaits them.
namespace BreakThroughConstant {
inline constexpr int32_t EBLT_Spirit = 1;
inline constexpr int32_t EBLT_Mp = 2;
inline constexpr int32_t EBLT_Physique = 3;
inline constexpr int32_t EBLT_Devil = 4;
inline constexpr int32_t EBLT_Thunder = 5;
}  // namespace BreakThroughConstant

/// The codes of "E_Error" that mean more than their text.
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

/// The LevelUpProb at which no course is walked.
inline constexpr int32_t kCertainLevelUpProb = 10000;
/// Before a trial begins; the server's times include them.
inline constexpr int32_t kTrialCountdownSeconds = 5;
/// The BuffTmpl::buffSpecialEffect that saves a role from the rebirth that follows a failure.
inline constexpr int32_t kBreakPillEffect = 3;

/// A role's chances at the three trials' checkpoints, in percent.
struct SuccessRates {
    float spirit = 0, mana = 0, physique = 0;

    /// A share whose divisor the level lacks counts for nothing.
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

    /// What a player sees: no chance is more than certain.
    static SuccessRates Shown(const BaseRoleSync& role) {
        const auto [spirit, mana, physique] = Of(role);
        return {std::min(spirit, 100.0f), std::min(mana, 100.0f), std::min(physique, 100.0f)};
    }

    /// Against a BreakthroughTmpl::passPro, which counts only with three entries.
    bool Reach(const std::vector<int32_t>& least) const {
        return least.size() < 3 ||
               (spirit >= float(least[0]) && mana >= float(least[1]) && physique >= float(least[2]));
    }
};

}  // namespace tyrsk
