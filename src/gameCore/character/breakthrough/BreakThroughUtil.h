#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "gameCore/data/BreakThroughRules.h"
#include "gameProtocal/tyrsk/dulm/Breakthrough.h"

namespace tyrsk {

/// The trials, by the numbers of their checkpoints.
enum class BreakThroughEnum : int32_t { None, Spirit, Mana, Physique };

// The parameters of the trials' windows. A `time` is in seconds, with the countdown.

struct SpiritPassData {
    int32_t roleID;
    float time;
    int32_t realIndex, operateNum;
};

struct ManaPassData {
    int32_t roleID;
    float time;
    int32_t waterNum;
};

struct PhysiquePassData {
    int32_t roleID;
    float time;
    int32_t totalNum;
};

/// Leads one role through a breakthrough: the plan, the course of checkpoints with their trials, and a tribulation.
/// The server decides every outcome; this opens and closes the windows as it says.
class BreakThroughUtil : public Singleton<BreakThroughUtil> {
public:
    static float GetShenShiSuccessRate(const BaseRoleSync& role) { return SuccessRates::Shown(role).spirit; }
    static float GetFaLiSuccessRate(const BaseRoleSync& role) { return SuccessRates::Shown(role).mana; }
    static float GetRouShenSuccessRate(const BaseRoleSync& role) { return SuccessRates::Shown(role).physique; }
    /// Empty for a number that is no kind of checkpoint.
    static std::string_view CheckpointName(int32_t kind);

    /// The trial that is open; 0 for none.
    int32_t CurrentPassID() const { return currentPassID; }
    /// Empty unless a course is under way.
    const std::vector<int32_t>& CheckPoints() const { return checkPoints; }
    int32_t RoleID() const { return roleId; }

    /// For a role that is ready: offers the plans, or announces the tribulation that it still owes.
    void StartBreakThrough(const std::shared_ptr<BaseRoleSync>& roleData);
    void HandlerSelectBreakPlanResult(const dulm::S2C_SelectBreakLevelPlan& reply);
    void HandlerProb(const dulm::S2C_StartBreakLevelProb& reply);
    void NetDataHandler(const dulm::S2C_StartBreakLevel& reply);

    static void StartXinMo(int32_t roleId);
    static void StartLeiJie(int32_t roleId);

    void SetPass(std::vector<int32_t> passIndexs, int32_t roleId);
    /// Takes the open trial for won, and opens this one from the last S2C_StartBreakLevel; 0 opens none.
    void StartPass(int32_t id);
    /// The trial's window has gone, so the server may open the same trial again.
    void OnPassClosed() { currentPassID = 0; }
    static bool CheckPass(int32_t passId, BreakThroughEnum trial) { return passId == int32_t(trial); }
    void AskForCheckpoint(int32_t kind) const;
    /// The course or trial can go no further without the server. One that falls silent ends both.
    static void AwaitVerdict();
    /// Forgets the course and the trial, and closes their windows.
    void EndCourse();

private:
    void StartPass(BreakThroughEnum passEnum) const;
    static void ClosePass(int32_t pass);
    static void PassSuccessTip(int32_t pass);
    void LosePass(BreakThroughEnum trial);
    void CorrectPass(BreakThroughEnum trial) const;
    /// False at the last checkpoint, and without a course.
    bool AdvanceCourse();
    void Succeed(int32_t succeeded);
    void OnCourseRefused(const dulm::S2C_StartBreakLevelProb& reply);
    void OnTrialRefused();
    static void DelayExcute(float time, std::function<void()> action);

    int32_t currentPassID = 0;
    dulm::S2C_StartBreakLevel netData;
    std::vector<int32_t> checkPoints;
    /// Of the checkpoint that is being approached.
    int32_t currentPassIndex = 0;
    int32_t roleId = 0;
};

}  // namespace tyrsk
