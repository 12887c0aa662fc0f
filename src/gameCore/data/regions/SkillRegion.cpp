/*
 * Applies incoming skill messages to one list per role and tells the listeners what changed.
 * Messages find their entry through FindSkill, which compares short ids, so a record for a new
 * layer overwrites the entry of the old one. OwnerOf resolves role id 0 before the maps are
 * accessed, so the controlled role needs no special key. Cooldowns are kept apart from the
 * entries, and the choice for automatic fighting is loaded from the preferences at first use.
 * ClearSkillData drops all of this state except the listeners.
 */
#include "gameCore/data/regions/SkillRegion.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Time.h"
#include "engine/system/Preferences.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/SkillIds.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/data/tagSkillMsgInfoExtend.h"
#include "gameProtocal/tyrsk/SkillList.h"
#include "gameProtocal/tyrsk/SkillRecords.h"
#include "gameProtocal/tyrsk/skill/Skill.h"

namespace tyrsk {
namespace {

using Entry = tagSkillMsgInfoExtend;

// Short ids lie below this value and full ids do not, which is how GetRoleSkill tells them apart.
// For example, short id 12345 at layer 3 is full id 1234503.
constexpr int32_t kFirstFullId = 1000000;
/// The SkillTmpl::skillReleaseState of summons and buffs. The player casts them automatically while standing still, so
/// the sequence of attacks does not contain them.
constexpr int32_t kReleasedOutsideFights = 1;
constexpr char kUpdateFailed[] = "update skill failed id[{0}]!";

int32_t OwnerOf(int32_t roleId) {
    return roleId != 0 ? roleId : Cache<RoleRegion>().ControllorId();
}

bool IsPlayer(int32_t roleId) {
    return roleId == Cache<RoleRegion>().playerRoleId();
}

Entry Held(const tagSkillMsgInfo& record) {
    return {record, Entry::kHeld, LayerOf(record.dwID)};
}

// Builds an entry from the few values known while the role is still learning the skill. The
// kComprehending state keeps it out of PlayerRoleSkillList until a full record replaces it.
Entry Comprehending(int32_t roleId, int32_t skillId, int32_t exp) {
    return {{.dwID = skillId, .nProficiency = exp, .dwHeroId = roleId}, Entry::kComprehending, LayerOf(skillId)};
}

// Gives 0 for a zero or negative time, which avoids a division by zero. A duration of 4 seconds
// gives 0.25.
float RateOf(float seconds) {
    return seconds > 0 ? 1 / seconds : 0;
}

std::string AutoFightKey() {
    return Format("openAutoFightSkills-{0}", Cache<RoleRegion>().playerRoleId());
}

/// Parses "1-2-3". Skips parts that are not numbers.
std::set<int32_t> ParseIds(std::string_view text) {
    std::set<int32_t> ids;
    for (size_t start = 0; start < text.size();) {
        // The last part has no '-' after it, so find returns npos and the minimum cuts it to the
        // end of the text. The text "-" has just an empty part, which gives an empty set.
        const size_t end = std::min(text.find('-', start), text.size());
        if (const auto id = TryParseInt(text.substr(start, end - start))) ids.insert(*id);
        start = end + 1;
    }
    return ids;
}

}  // namespace

const SkillRegion::SkillList* SkillRegion::GetRoleSkillList(int32_t roleId) const {
    const auto found = allRoleSkillInfo.find(OwnerOf(roleId));
    return found == allRoleSkillInfo.end() ? nullptr : &found->second;
}

int SkillRegion::GetRoleSkillIndex(int32_t skillId, int32_t roleId) const {
    const SkillList* list = GetRoleSkillList(roleId);
    // A missing list gives -1 and skips the loop. The search runs from the back, so it also ends
    // at -1 when no short id matches.
    int index = list ? static_cast<int>(list->size()) - 1 : -1;
    while (index >= 0 && ShortId((*list)[index]->tagSkillMsgInfo.dwID) != ShortId(skillId)) --index;
    return index;
}

SkillRegion::SkillPtr SkillRegion::FindSkill(int32_t fullId, int32_t roleId) const {
    const int index = GetRoleSkillIndex(fullId, roleId);
    return index < 0 ? nullptr : (*GetRoleSkillList(roleId))[index];
}

SkillRegion::SkillPtr SkillRegion::GetRoleSkill(int32_t skillId, int32_t roleId) const {
    // Any layer would do here, because the search ignores it; the id only has to have the full
    // form.
    return FindSkill(skillId < kFirstFullId ? FirstLayerOf(skillId) : skillId, roleId);
}

std::vector<tagSkillMsgInfo> SkillRegion::PlayerRoleSkillList() const {
    std::vector<tagSkillMsgInfo> held;
    if (const SkillList* list = GetRoleSkillList()) {
        for (const SkillPtr& entry : *list) {
            if (entry->skillState == Entry::kHeld) held.push_back(entry->tagSkillMsgInfo);
        }
    }
    return held;
}

std::vector<const config::SkillTmpl*> SkillRegion::PlayerRoleSkillSequence() const {
    std::vector<const config::SkillTmpl*> sequence;
    for (const tagSkillMsgInfo& record : PlayerRoleSkillList()) {
        const auto* tmpl = config::SkillTmpl::Find(record.dwID);
        if (tmpl && tmpl->skillReleaseState != kReleasedOutsideFights) sequence.push_back(tmpl);
    }
    // The stable sort keeps skills of equal priority in order of arrival: priorities 5, 9, 5
    // become 9, first 5, second 5.
    std::ranges::stable_sort(sequence, std::greater(), &config::SkillTmpl::skillPriority);
    return sequence;
}

void SkillRegion::TryRequestPlayerRoleSkillList() {
    RequestInitState(Constants::ERIT_Skill);
}

void SkillRegion::AppendSkill(const Entry& entry) {
    allRoleSkillInfo[OwnerOf(entry.tagSkillMsgInfo.dwHeroId)].push_back(std::make_shared<Entry>(entry));
}

void SkillRegion::AppendSkillIfNew(const Entry& entry) {
    const int32_t owner = entry.tagSkillMsgInfo.dwHeroId;
    // Read this before AppendSkill, which creates the list. Afterwards the role would no longer
    // count as new.
    const bool isFirst = !GetRoleSkillList(owner);
    if (!FindSkill(entry.tagSkillMsgInfo.dwID, owner)) AppendSkill(entry);
    if (isFirst) skillListeners.Notify(&SkillListener::OnSkillListUpdated, owner);
}

void SkillRegion::InitRoleSkillList(const NET_SIS_get_role_init_state_skill& data) {
    hasInitialList = true;
    for (const tagSkillMsgInfo& record : data.Skill) {
        AppendSkillIfNew(Held(record));
        // The record has the cooldown in milliseconds. At 2500, the length is 2.5 seconds, the
        // stored rate is 0.4 and the end is 2.5 seconds from now. This is set even when the skill
        // was already listed.
        const float seconds = static_cast<float>(record.nCoolDown) / 1000;
        SetCoolDown(OwnerOf(record.dwHeroId), ShortId(record.dwID), seconds, Time::Real() + seconds);
    }
}

void SkillRegion::InitRoleSkillList(int32_t roleId, int32_t skillId, int32_t exp) {
    if (skillId != 0) AppendSkillIfNew(Comprehending(roleId, skillId, exp));
}

bool SkillRegion::UpdateRoleSkill(const tagSkillMsgInfo& record) {
    const SkillPtr entry = FindSkill(record.dwID, record.dwHeroId);
    if (entry) {
        *entry = Held(record);
    } else {
        AppendSkill(Held(record));
    }
    // Put the skill on the skill bar only if the player already had this skill. Before the initial list arrives, the
    // client does not know the player's skills, so put every skill on the bar.
    if (IsPlayer(record.dwHeroId) && (entry || !hasInitialList))
        PlayerSetting::Instance().AutoInsertSkill(ShortId(record.dwID));
    skillListeners.Notify(&SkillListener::OnSkillListUpdated, record.dwHeroId);
    return true;
}

bool SkillRegion::UpdateRoleSkill(const skill::S2C_UpdateSkillLearn& data) {
    if (data.dwSkillId == 0) return true;
    // An own role has no skill list until its first skill.
    if (!GetRoleSkillList(data.dwRoleId) && !Cache<RoleRegion>().GetRoleData(data.dwRoleId)) return false;
    if (const SkillPtr entry = FindSkill(data.dwSkillId, data.dwRoleId)) {
        // Changes only the proficiency, so a held skill stays held and keeps its layer.
        entry->tagSkillMsgInfo.nProficiency = data.nExp;
    } else {
        AppendSkill(Comprehending(data.dwRoleId, data.dwSkillId, data.nExp));
    }
    skillListeners.Notify(&SkillListener::OnSkillListUpdated, data.dwRoleId);
    return true;
}

SkillRegion::SkillPtr SkillRegion::FindSkillOrLog(int32_t fullId, int32_t roleId, const char* failure) const {
    SkillPtr entry = FindSkill(fullId, roleId);
    if (!entry && GetRoleSkillList(roleId)) Logger::Warn(failure, fullId);
    return entry;
}

bool SkillRegion::UpdateRoleSkill(const NET_SIS_remove_skill& data) {
    const SkillPtr entry = FindSkillOrLog(data.dwSkillID, data.dwHeroId, "remove skill failed id[{0}]!");
    if (!entry) return false;
    if (IsPlayer(data.dwHeroId)) {
        // The skill bar holds short ids, but old records may hold full ids.
        for (const int32_t id : {data.dwSkillID, ShortId(data.dwSkillID)}) {
            PlayerSetting::Instance().ClearSkillConfig(id);
            PlayerSetting::Instance().ClearSpSkillConfig(id);
        }
    }
    // The found entry proves that the list exists, so [] creates nothing. The list stays in the
    // map even after its last skill is gone, and GetRoleSkillList then returns an empty list, not
    // null.
    std::erase(allRoleSkillInfo[OwnerOf(data.dwHeroId)], entry);
    skillListeners.Notify(&SkillListener::OnSkillListUpdated, data.dwHeroId);
    return true;
}

bool SkillRegion::UpdateRoleSkill(const NET_SIS_update_skill& data) {
    const tagSkillMsgInfo& record = data.Skill;
    const SkillPtr entry = FindSkillOrLog(record.dwID, record.dwHeroId, kUpdateFailed);
    if (!entry) return false;
    *entry = Held(record);
    skillListeners.Notify(&SkillListener::OnSkillUpdated, record.dwHeroId, record.dwID);
    return true;
}

bool SkillRegion::UpdateRoleSkill(const NET_S2C_skill_auto_use& data) {
    if (!FindSkillOrLog(data.dwSkillId, 0, "UpdateRoleSkill failed id[{0}] not found!")) return false;
    skillListeners.Notify(&SkillListener::OnSkillUpdated, data.dwHeroId, ShortId(data.dwSkillId));
    return true;
}

void SkillRegion::UpdateRoleSkillState(const skill::S2C_SkillChangeState& data) {
    const SkillPtr entry = FindSkillOrLog(data.dwSkillId, data.dwRoleId, kUpdateFailed);
    if (!entry) return;
    entry->tagSkillMsgInfo.byState = data.byState;
    skillListeners.Notify(&SkillListener::OnSkillUpdated, data.dwRoleId, data.dwSkillId);
}

void SkillRegion::ClearSkillData() {
    allRoleSkillInfo.clear();
    roleSkillCoolDown.clear();
    // An unset value makes the next GetOpenAutoFightSkills load the set again, under the key of
    // whichever role is the player's by then.
    openAutoFightSkills.reset();
    hasInitialList = false;
}

void SkillRegion::UpdateRoleSkillCoolDown(int32_t id, float length, float end) {
    SetCoolDown(OwnerOf(0), id, length, end);
}

void SkillRegion::SetCoolDown(int32_t roleId, int32_t id, float length, float end) {
    const Vec2 cd(RateOf(length), end);
    roleSkillCoolDown[roleId][id] = cd;
    skillListeners.Notify(&SkillListener::OnSkillCDChanged, roleId, id, cd);
}

Vec2 SkillRegion::GetSkillCD(int32_t id) const {
    const auto ofRole = roleSkillCoolDown.find(OwnerOf(0));
    if (ofRole == roleSkillCoolDown.end()) return Vec2(0);
    const auto found = ofRole->second.find(id);
    return found == ofRole->second.end() ? Vec2(0) : found->second;
}

Vec2 SkillRegion::GetRoleSkillCoolDown(int32_t id) {
    Vec2 cd = GetSkillCD(id);
    // A zero vector means that nothing is stored for this skill. Returning here keeps the last
    // line from adding an entry.
    if (cd == Vec2(0)) return cd;
    // With 10 seconds in total and 4 left, x goes from 0.1 to 0.25. After the end it becomes 0,
    // while y keeps the end time. The result is stored, so GetSkillCD returns the new rate too.
    cd.x = RateOf(cd.y - Time::Real());
    return roleSkillCoolDown[OwnerOf(0)][id] = cd;
}

const std::set<int32_t>& SkillRegion::GetOpenAutoFightSkills() {
    if (!openAutoFightSkills) {
        const std::string saved = Preferences::GetString(AutoFightKey());
        // Without a saved choice for this role, the configured default applies.
        openAutoFightSkills = ParseIds(saved.empty() ? GAMECFG::Instance().autoFightSkills : saved);
    }
    return *openAutoFightSkills;
}

void SkillRegion::UpdateOpenAutoFightSkills(const std::set<int32_t>& skills) {
    // This call also loads the set when needed, so the assignment below has a value to overwrite.
    // An equal set skips the write to the preferences.
    if (GetOpenAutoFightSkills() == skills) return;
    *openAutoFightSkills = skills;
    SaveOpenAutoFightSkills();
}

void SkillRegion::SaveOpenAutoFightSkills() const {
    if (!openAutoFightSkills) return;
    std::string text;
    // The set is sorted, so 30, 10 and 20 become "10-20-30", the form that ParseIds reads.
    for (const int32_t id : *openAutoFightSkills) AppendFormat(text, text.empty() ? "{0}" : "-{0}", id);
    Preferences::SetString(AutoFightKey(), text.empty() ? "-" : text);  // "" would mean the default skills
}

}  // namespace tyrsk
