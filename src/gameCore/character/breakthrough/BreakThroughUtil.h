#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "gameCore/data/BreakThroughRules.h"
#include "gameProtocal/tyrsk/dulm/Breakthrough.h"

namespace tyrsk {

/// The trials. Each value is also the number of the checkpoint, an EBLT_ constant.
enum class BreakThroughEnum : int32_t { None, Spirit, Mana, Physique };

// The parameters of the trials' windows. `time` is in seconds and includes the countdown.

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

/// Leads one role through a breakthrough: the choice of a plan, the course of checkpoints with their trials, and the
/// tribulation. The server decides each result, and this class opens and closes the windows accordingly.
class BreakThroughUtil : public Singleton<BreakThroughUtil> {
public:
    static float GetShenShiSuccessRate(const BaseRoleSync& role) { return SuccessRates::Shown(role).spirit; }
    static float GetFaLiSuccessRate(const BaseRoleSync& role) { return SuccessRates::Shown(role).mana; }
    static float GetRouShenSuccessRate(const BaseRoleSync& role) { return SuccessRates::Shown(role).physique; }
    /// "" when there is no such kind of checkpoint.
    static std::string_view CheckpointName(int32_t kind);

    /// The number of the open trial (a BreakThroughEnum), or 0 when none is open.
    int32_t CurrentPassID() const { return currentPassID; }
    /// The checkpoints of the current course. Empty when there is none.
    const std::vector<int32_t>& CheckPoints() const { return checkPoints; }
    int32_t RoleID() const { return roleId; }

    /// Lets the player choose a plan, or announces the tribulation that the role still has to face. Call this only when
    /// WhyNotBreakThrough returns "".
    void StartBreakThrough(const std::shared_ptr<BaseRoleSync>& roleData);
    void HandlerSelectBreakPlanResult(const dulm::S2C_SelectBreakLevelPlan& reply);
    void HandlerProb(const dulm::S2C_StartBreakLevelProb& reply);
    void NetDataHandler(const dulm::S2C_StartBreakLevel& reply);

    static void StartXinMo(int32_t roleId);
    static void StartLeiJie(int32_t roleId);

    void SetPass(std::vector<int32_t> passIndexs, int32_t roleId);
    /// Closes the open trial as won, and opens the trial `id` with the data of the last S2C_StartBreakLevel. If `id` is
    /// 0, opens none. Does nothing when the trial `id` is already open.
    void StartPass(int32_t id);
    /// Called when the trial's window has closed, so that the server can open the same trial again.
    void OnPassClosed() { currentPassID = 0; }
    static bool CheckPass(int32_t passId, BreakThroughEnum trial) { return passId == int32_t(trial); }
    void AskForCheckpoint(int32_t kind) const;
    /// Waits for the server's decision about the course or trial. Ends both if the player gives up waiting.
    static void AwaitVerdict();
    /// Discards the course and the trial, and closes their windows.
    void EndCourse();

private:
    void StartPass(BreakThroughEnum passEnum) const;
    static void ClosePass(int32_t pass);
    static void PassSuccessTip(int32_t pass);
    void LosePass(BreakThroughEnum trial);
    void CorrectPass(BreakThroughEnum trial) const;
    /// Continues to the next checkpoint. False when there is none.
    bool AdvanceCourse();
    void Succeed(int32_t succeeded);
    void OnCourseRefused(const dulm::S2C_StartBreakLevelProb& reply);
    void OnTrialRefused();
    static void DelayExcute(float time, std::function<void()> action);

    int32_t currentPassID = 0;
    dulm::S2C_StartBreakLevel netData;
    std::vector<int32_t> checkPoints;
    /// The index of the current checkpoint.
    int32_t currentPassIndex = 0;
    int32_t roleId = 0;
};

}  // namespace tyrsk
