#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <set>
#include <unordered_map>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace config {
struct SkillTmpl;
}

namespace tyrsk {

struct tagSkillMsgInfoExtend;
struct NET_S2C_skill_auto_use;
struct NET_SIS_get_role_init_state_skill;
struct NET_SIS_remove_skill;
struct NET_SIS_update_skill;
struct tagSkillMsgInfo;

namespace skill {
struct S2C_SkillChangeState;
struct S2C_UpdateSkillLearn;
}  // namespace skill

/// The skills of all known roles, the cooldowns, and the skills that automatic fighting may use.
///
/// A full skill id is the short id times 100 plus the layer. A role has only one entry for each short id. In this
/// class, the role id 0 means the controlled role.
class SkillRegion {
public:
    /// Updates overwrite the entry, so a pointer to it stays up to date.
    using SkillPtr = std::shared_ptr<tagSkillMsgInfoExtend>;
    using SkillList = std::vector<SkillPtr>;

    static constexpr int32_t kLevelsPerSkill = 100;

    class SkillListener {
    public:
        virtual void OnSkillListUpdated(int32_t /*dwId*/) {}
        /// `cd` has the same form as the result of GetSkillCD.
        virtual void OnSkillCDChanged(int32_t /*dwId*/, int32_t /*skillId*/, Vec2 /*cd*/) {}
        virtual void OnSkillUpdated(int32_t /*dwId*/, int32_t /*skillId*/) {}

    protected:
        ~SkillListener() = default;
    };

    void AddSkillListener(SkillListener* listener) { skillListeners.Add(listener); }
    void RemoveSkillListener(SkillListener* listener) { skillListeners.Remove(listener); }

    /// The role's skills in order of arrival. Null until the role has its first skill.
    const SkillList* GetRoleSkillList(int32_t roleId = 0) const;
    /// The index of the skill, at any layer, or -1. `skillId` is a full id.
    int GetRoleSkillIndex(int32_t skillId, int32_t roleId = 0) const;
    /// `skillId` is a full id or a short id.
    SkillPtr GetRoleSkill(int32_t skillId, int32_t roleId = 0) const;
    /// The controlled role's skills, without those that it is still comprehending.
    std::vector<tagSkillMsgInfo> PlayerRoleSkillList() const;
    /// The controlled role's skills, without those for use outside fights. The highest priority is first, and automatic
    /// fighting tries the skills in this order.
    std::vector<const config::SkillTmpl*> PlayerRoleSkillSequence() const;

    /// Sends a request at every call.
    void TryRequestPlayerRoleSkillList();
    /// The next two functions add only skills that the role does not have yet. They call OnSkillListUpdated only for a
    /// role's first skill.
    void InitRoleSkillList(const NET_SIS_get_role_init_state_skill& data);
    /// Adds the skill that the role is comprehending. Does nothing when `skillId` is 0.
    void InitRoleSkillList(int32_t roleId, int32_t skillId, int32_t exp);
    /// Adds or replaces the skill. Also puts a skill of the player's role on the skill bar if the role already had the
    /// skill, even if it was still comprehending it, or if the initial list of skills has not arrived.
    bool UpdateRoleSkill(const tagSkillMsgInfo& skill);
    /// The next four functions return false when the role does not have the skill. The first one adds this skill
    /// instead, and returns false only for an unknown role.
    bool UpdateRoleSkill(const skill::S2C_UpdateSkillLearn& data);
    bool UpdateRoleSkill(const NET_SIS_remove_skill& data);
    bool UpdateRoleSkill(const NET_SIS_update_skill& data);
    bool UpdateRoleSkill(const NET_S2C_skill_auto_use& data);
    void UpdateRoleSkillState(const skill::S2C_SkillChangeState& data);
    void ClearSkillData();

    // Cooldowns of the controlled role, by short id. Times are values of Time::Real().

    void UpdateRoleSkillCoolDown(int32_t id, float length, float end);
    /// x is 1 / duration, or 0 without a duration. y is the end time.
    Vec2 GetSkillCD(int32_t id) const;
    /// Like GetSkillCD, but first sets the duration to the remaining time, so that a newly shown cooldown starts full.
    Vec2 GetRoleSkillCoolDown(int32_t id);
    float TryGetRoleSkillCoolDownEndTime(int32_t id) const { return GetSkillCD(id).y; }

    // The short ids of the skills that automatic fighting may use. Stored on the device, separately for each role.

    const std::set<int32_t>& GetOpenAutoFightSkills();
    void UpdateOpenAutoFightSkills(const std::set<int32_t>& skills);
    void SaveOpenAutoFightSkills() const;

private:
    SkillPtr FindSkill(int32_t fullId, int32_t roleId) const;
    /// Logs a missing skill only when the role has a skill list.
    SkillPtr FindSkillOrLog(int32_t fullId, int32_t roleId, const char* failure) const;
    void AppendSkill(const tagSkillMsgInfoExtend& entry);
    void AppendSkillIfNew(const tagSkillMsgInfoExtend& entry);
    void SetCoolDown(int32_t roleId, int32_t id, float length, float end);

    ListenerList<SkillListener> skillListeners;
    std::unordered_map<int32_t, SkillList> allRoleSkillInfo;
    /// The keys are the role id and the short skill id.
    std::unordered_map<int32_t, std::unordered_map<int32_t, Vec2>> roleSkillCoolDown;
    std::optional<std::set<int32_t>> openAutoFightSkills;
    bool hasInitialList = false;
};

}  // namespace tyrsk
