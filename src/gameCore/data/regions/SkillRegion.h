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

/// The skills of every known role, the cooldowns, and the skills that the automatic fight may use.
///
/// A full skill id is the base id times 100 plus the level; a role has one entry for each base id. Here the role id 0
/// means the controlled role.
class SkillRegion {
public:
    /// Updates overwrite the entry, so whoever keeps it stays up to date.
    using SkillPtr = std::shared_ptr<tagSkillMsgInfoExtend>;
    using SkillList = std::vector<SkillPtr>;

    static constexpr int32_t kLevelsPerSkill = 100;

    class SkillListener {
    public:
        virtual void OnSkillListUpdated(int32_t /*dwId*/) {}
        /// `cd` is as GetSkillCD gives it.
        virtual void OnSkillCDChanged(int32_t /*dwId*/, int32_t /*skillId*/, Vec2 /*cd*/) {}
        virtual void OnSkillUpdated(int32_t /*dwId*/, int32_t /*skillId*/) {}

    protected:
        ~SkillListener() = default;
    };

    void AddSkillListener(SkillListener* listener) { skillListeners.Add(listener); }
    void RemoveSkillListener(SkillListener* listener) { skillListeners.Remove(listener); }

    /// In order of arrival; null for a role without any.
    const SkillList* GetRoleSkillList(int32_t roleId = 0) const;
    /// Of that skill at any level, or -1. It takes a full id.
    int GetRoleSkillIndex(int32_t skillId, int32_t roleId = 0) const;
    /// It takes a full id or a base id.
    SkillPtr GetRoleSkill(int32_t skillId, int32_t roleId = 0) const;
    /// The skills that the controlled role holds.
    std::vector<tagSkillMsgInfo> PlayerRoleSkillList() const;
    /// Those of them that the automatic fight attacks with, in the order in which it tries them.
    std::vector<const config::SkillTmpl*> PlayerRoleSkillSequence() const;

    /// Sends at every call.
    void TryRequestPlayerRoleSkillList();
    /// Both add only what is new, and tell only of a role's first skill.
    void InitRoleSkillList(const NET_SIS_get_role_init_state_skill& data);
    /// The skill that the role is comprehending; 0 is none.
    void InitRoleSkillList(int32_t roleId, int32_t skillId, int32_t exp);
    /// A known skill, as one that was being comprehended, is replaced and offered to the player's skill bar.
    bool UpdateRoleSkill(const tagSkillMsgInfo& skill);
    /// These are false when the role or the skill is unknown.
    bool UpdateRoleSkill(const skill::S2C_UpdateSkillLearn& data);
    bool UpdateRoleSkill(const NET_SIS_remove_skill& data);
    bool UpdateRoleSkill(const NET_SIS_update_skill& data);
    bool UpdateRoleSkill(const NET_S2C_skill_auto_use& data);
    void UpdateRoleSkillState(const skill::S2C_SkillChangeState& data);
    void ClearSkillData();

    // Cooldowns of the controlled role, by base id. Times are those of Time::Real.

    void UpdateRoleSkillCoolDown(int32_t id, float length, float end);
    /// x is 1 / length, or 0, and y the end.
    Vec2 GetSkillCD(int32_t id) const;
    /// First takes the time that is left for the length, so that a cooldown drawn afresh starts full.
    Vec2 GetRoleSkillCoolDown(int32_t id);
    float TryGetRoleSkillCoolDownEndTime(int32_t id) const { return GetSkillCD(id).y; }

    // The base ids that the automatic fight may use, kept on the device for each role.

    const std::set<int32_t>& GetOpenAutoFightSkills();
    void UpdateOpenAutoFightSkills(const std::set<int32_t>& skills);
    void SaveOpenAutoFightSkills() const;

private:
    SkillPtr FindSkill(int32_t fullId, int32_t roleId) const;
    /// Logs only when the role has a list.
    SkillPtr FindSkillOrLog(int32_t fullId, int32_t roleId, const char* failure) const;
    void AppendSkill(const tagSkillMsgInfoExtend& entry);
    void AppendSkillIfNew(const tagSkillMsgInfoExtend& entry);
    void SetCoolDown(int32_t roleId, int32_t id, float length, float end);

    ListenerList<SkillListener> skillListeners;
    std::unordered_map<int32_t, SkillList> allRoleSkillInfo;
    /// By role, and then by base id.
    std::unordered_map<int32_t, std::unordered_map<int32_t, Vec2>> roleSkillCoolDown;
    std::optional<std::set<int32_t>> openAutoFightSkills;
    bool hasInitialList = false;
};

}  // namespace tyrsk
