#pragma once

#include "gameConfigs/tables/SkillShow.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameCore/world/player/PlayerController.h"
#include "gameProtocal/tyrsk/Combat.h"
#include "gameProtocal/tyrsk/Movement.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "support/core/LogCapture.h"
#include "support/core/Tables.h"
#include "support/game/WorldTest.h"

namespace tyrsk {

/// The player stands in an empty village and has one skill of each kind.
class PlayerTest : public support::WorldTest {
protected:
    using Code = PlayerStateCode;

    static constexpr int32_t kStrike = 9100101, kHeal = 9100201, kRunningCut = 9100301, kChannel = 9100401,
                             kRunningChannel = 9100501, kBlast = 9100601, kRush = 9100701, kTalisman = 9100801,
                             kScan = 9100901;
    static constexpr float kCell = 0.5f;

    PlayerTest() {
        support::AddRecords<config::SkillTmpl>(R"(
            {"id": 9100101, "cd": 500, "MP": 10, "attackRange": 1.5},
            {"id": 9100201, "targetRule": 1, "attackRange": 5, "preAction": -1},
            {"id": 9100301, "skillTarget": 4, "Moveable": 1, "preAction": -1},
            {"id": 9100401, "skillTarget": 1, "PilotTime": 2000, "action": 1},
            {"id": 9100501, "skillTarget": 1, "PilotTime": 2000, "action": -1, "Moveable": 1},
            {"id": 9100601, "skillTarget": 2, "skillTurning": 1, "skillEffectDelay": 1.5},
            {"id": 9100701, "skillTarget": 3, "specialMoveSpeed": 10},
            {"id": 9100801, "skillTarget": 4, "skillConsumeType": 77},
            {"id": 9100901, "skillTarget": 1, "PilotTime": 9000, "action": -1, "skillSpecificType": 1})");
        support::AddRecords<config::SkillShow>(R"(
            {"id": 91001}, {"id": 91004}, {"id": 91005, "stateParameter": 19}, {"id": 91009, "UseType": 4})");
    }

    static const config::SkillTmpl* Skill(int32_t id) { return config::SkillTmpl::Find(id); }
    static Code State() { return Me().State() ? Me().State()->stateCode : Code::none; }
    static std::vector<Code> Children() {
        std::vector<Code> codes;
        for (const AbstractState* child : Me().State()->ChildStates()) codes.push_back(child->stateCode);
        return codes;
    }
    static Vec3 Cells(float x, float z) { return kStart + Vec3(x * kCell, 0, z * kCell); }
    static bool StandsAt(const Vec3& point) { return glm::distance(Me().Position(), point) < 0.001f; }

    static void SetAttribute(ActorAttrType type, int32_t value) {
        Receive(NET_SIS_single_role_att_change{
            .dw_role_id = Me().uid, .eType = static_cast<int32_t>(type), .nValue = value});
    }
    static void SetStateBits(int32_t bits) { Receive(NET_SIS_set_state{.dw_role_id = Me().uid, .eState = bits}); }
    static void Confirm(int32_t skillId, int32_t errorCode = 0) {
        Receive(NET_SIS_skill{.dwSrcRoleID = Me().uid, .dwSkillID = skillId, .dw_error_code = errorCode});
    }
    /// Uses a skill as the skill bar does.
    void Use(int32_t skillId, const SkillCastParam& param = {}) {
        PlayerController::Current()->SetCastSkill(Skill(skillId), param);
        Step();
    }
    /// Holds the stick until the test calls Release.
    void HoldStick(Vec2 direction) { Press(PointOf("stick") + direction * 45.0f); }
    void WaitUntilIdle(float seconds = 5) {
        WaitUntil(
            "the player is idle", [] { return State() == Code::idle && Children().empty(); }, seconds);
    }

    LogCapture log;
};

}  // namespace tyrsk
