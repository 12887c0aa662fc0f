/*
 * Changes the settings of the role in play and tells other code about it. Each change is a small
 * function that Edit hands to Apply, which runs it at once and, while the server's reply is
 * awaited, also keeps it to be repeated on the loaded settings. Events, listener calls and save
 * requests stay outside these functions, so repeating a change does not trigger them again. The
 * functions look up the current scheme when they run, because loading may have changed it.
 */
#include "gameCore/data/settings/PlayerSetting.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/tables/SkillShow.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/SkillIds.h"

namespace tyrsk {
namespace {

constexpr int32_t kUseTypeOffTheBar = 2;
constexpr int32_t kLabelOffTheBar = 2;
constexpr int32_t kFirstFullSkillId = 1000001;

/// `slot` is a short skill id, or a full one in old records.
bool MayStayOnTheBar(int32_t slot) {
    // The table is searched by short id, so a full id is shortened first. A skill without an entry
    // does not belong on the bar.
    const auto* show = config::SkillShow::Find(slot < kFirstFullSkillId ? slot : ShortId(slot));
    return show && show->UseType != kUseTypeOffTheBar && show->skillLabel != kLabelOffTheBar;
}

bool AddIfNew(std::vector<int32_t>& list, int32_t id) {
    if (std::ranges::count(list, id) != 0) return false;
    list.push_back(id);
    return true;
}

}  // namespace

ON(NewEntry) {
    PlayerSetting::Instance().AbandonRequest();
}

bool PlayerSetting::Apply(std::function<bool()> edit) {
    const bool counts = edit();
    if (counts) ++currDataVersion;
    // The edit is kept even if it changed nothing now, because it may matter for the loaded
    // settings: removing a recycle type that the defaults lack must still remove it from the saved
    // list. It is moved only after it has run.
    if (awaitsReply) earlyEdits.push_back(std::move(edit));
    return counts;
}

void PlayerSetting::ChangeMusicEffectVolume(uint8_t value) {
    // Setting the value that the field already has neither counts as a change nor raises the
    // event. The functions below work the same way.
    if (Change(musicEffectVolume, value)) Raise(MusicVolumeChanged{});
}

void PlayerSetting::ChangeFov(uint8_t value) {
    if (Change(fov, value)) Raise(ViewSettingChanged{ViewSettingChanged::Which::Fov});
}

void PlayerSetting::ChangeFreeCamera(bool isFree) {
    if (Change(freeCamera, isFree)) Raise(ViewSettingChanged{ViewSettingChanged::Which::FreeCamera});
}

void PlayerSetting::ChangeHideOtherPlayer(bool value) {
    if (Change(hideOtherPlayer, value)) Raise(ViewSettingChanged{ViewSettingChanged::Which::HideOtherPlayer});
}

void PlayerSetting::ChangeShowSimpleAvatar(bool value) {
    if (Change(isShowSimpleAvatar, value)) Raise(ViewSettingChanged{ViewSettingChanged::Which::SimpleAvatar});
}

void PlayerSetting::ChangeShadowLevel(uint8_t level) {
    if (Change(realTimeShadowLevel, level)) Raise(ViewSettingChanged{ViewSettingChanged::Which::ShadowLevel});
}

void PlayerSetting::ChangeEnabledExcellentEquipRecycle(bool value) {
    if (Change(enabledExcellentEquipRecycle, value)) Raise(AutoRecycleChanged{});
}

void PlayerSetting::ChangeCostConfirmWorldChat(uint8_t nv) {
    if (Change(costConfirmWorldChat, nv)) RequestSaveToServer();
}

void PlayerSetting::AddRecycleType(int32_t recycleType) {
    if (Edit([=, this] { return AddIfNew(enabledRecycleTypes, recycleType); })) Raise(AutoRecycleChanged{});
}

void PlayerSetting::RemoveRecycleType(int32_t recycleType) {
    if (Edit([=, this] { return std::erase(enabledRecycleTypes, recycleType) != 0; })) Raise(AutoRecycleChanged{});
}

bool PlayerSetting::ExistRecycleType(int32_t recycleType) const {
    return std::ranges::find(enabledRecycleTypes, recycleType) != enabledRecycleTypes.end();
}

int32_t PlayerSetting::GetVariable(int32_t key, int32_t defaultValue) const {
    const auto found = variables.find(key);
    return found == variables.end() ? defaultValue : found->second;
}

void PlayerSetting::SetVariable(int32_t key, int32_t value) {
    // An operation without a result counts as a change, even if the value stays the same.
    Edit([=, this] { variables[key] = value; });
}

void PlayerSetting::SetCaseIdx(int32_t idx) {
    // Checked before the edit, because `caseIdx` is used as an index into the rows without another
    // check.
    if (!IsScheme(idx)) return Logger::Error("SetCaseIdx: there is no scheme {0}", idx);
    Edit([=, this] { caseIdx = idx; });
}

void PlayerSetting::SetCaseName(int32_t idx, std::string name) {
    // The name is copied into the record, not moved, because the edit may run a second time.
    Edit([this, idx, name = std::move(name)] { caseName.at(idx) = name; });
}

void PlayerSetting::SetNormalSkillConfig(uint8_t pos, int32_t skillShortId) {
    if (pos >= MAX_SKILL_CFG_NUM) return;
    Edit([=, this] {
        // Unlike SetSkillConfig, this does not remove the skill from the other slots of a row.
        for (auto& row : skillConfig) row[pos] = skillShortId;
    });
}

std::span<int32_t> PlayerSetting::SkillRow(int32_t skillType) {
    // Every type other than kSpecialSkill leads to the normal skill row.
    if (skillType == kSpecialSkill) return spSkillConfig[caseIdx];
    return skillConfig[caseIdx];
}

int32_t* PlayerSetting::FindPlaceFor(const config::SkillShow& skill) {
    // The skill row is searched from its second slot, the special row from its first. With the row
    // 9, 5, 0, 0, skill 5 finds its own slot and skill 8 finds the third. The pointer leads into
    // the record itself, so the caller can write through it.
    const auto row = SkillRow(skill.skillLabel).subspan(skill.skillLabel == kSpecialSkill ? 0 : 1);
    const auto place = std::ranges::find_if(row, [&](int32_t slot) { return slot == 0 || slot == skill.id; });
    return place == row.end() ? nullptr : &*place;
}

bool PlayerSetting::AutoInsertSkill(int32_t skillShortId) {
    const auto* show = config::SkillShow::Find(skillShortId);
    if (!show || show->UseType == kUseTypeOffTheBar || show->skillLabel > kSpecialSkill) return false;

    const int32_t* place = FindPlaceFor(*show);
    // Determined before the edit, which would otherwise make a newly inserted skill look as if it
    // had been there already.
    const bool isHeld = place && *place == skillShortId;
    const auto insert = [=, this] {
        // Searched again on each run instead of using `place`, because the loaded settings may
        // have another scheme or other free slots.
        int32_t* slot = FindPlaceFor(*show);
        // False when the row is full or the slot already holds the skill, so nothing is counted or
        // saved.
        return slot && std::exchange(*slot, skillShortId) != skillShortId;
    };
    if (Edit(insert)) RequestSaveToServer();
    return !isHeld;
}

void PlayerSetting::ModifySkillConfig(int32_t skillType) {
    Edit([=, this] {
        bool cleared = false;
        for (int32_t& slot : SkillRow(skillType)) {
            // Without the test for 0, an empty slot could count as cleared and be reported as a
            // change.
            if (slot == 0 || MayStayOnTheBar(slot)) continue;
            slot = 0;
            cleared = true;
        }
        return cleared;
    });
}

void PlayerSetting::SetDevour(int32_t id, int32_t num) {
    Edit([=, this] { autoDevour[id] = num; });
}

void PlayerSetting::DeleteDevour(int32_t id) {
    Edit([=, this] { return autoDevour.erase(id) != 0; });
}

int32_t PlayerSetting::GetDevourResidueNum(int32_t id) const {
    const int32_t* num = autoDevour.Find(id);
    // 0 can mean an entry of 0 or no entry at all. HaveDevour tells the two apart.
    return num ? *num : 0;
}

AutoUseItemData* PlayerSetting::GetAutoUseItemData(int playerOrDisciple) {
    if (playerOrDisciple == kPlayer) return &playerAutoUseData;
    if (playerOrDisciple == kDisciple) return &discipleAutoUseData;
    Logger::Error("AutoUseItemData owner Error, {0}, Please Check!", playerOrDisciple);
    return nullptr;
}

AutoUseItemData::AutoUseItemMetaData* PlayerSetting::FindAutoUseSlot(int playerOrDisciple, int attrIndex) {
    AutoUseItemData* data = GetAutoUseItemData(playerOrDisciple);
    if (!data) return nullptr;
    // The slots lie in an array inside the record, so edits may keep this pointer: replacing the
    // values does not move the slot.
    if (attrIndex >= 0 && attrIndex < AutoUseItemData::kSlotCount) return &data->autoUseData[attrIndex];
    Logger::Error("AutoUseItemData has no slot {0}", attrIndex);
    return nullptr;
}

void PlayerSetting::SetAutoUseItem(int playerOrDisciple, int attrIndex, int32_t itemID) {
    auto* slot = FindAutoUseSlot(playerOrDisciple, attrIndex);
    // The listeners are told only if the item was not in the list yet.
    if (!slot || !Edit([=] { return AddIfNew(slot->items, itemID); })) return;
    autoUseSetListeners.NotifyInOrder(&AutoUseSetListener::ItemChanged, playerOrDisciple, attrIndex);
}

void PlayerSetting::RemoveAutoUseItem(int playerOrDisciple, int attrIndex, int32_t itemID) {
    auto* slot = FindAutoUseSlot(playerOrDisciple, attrIndex);
    if (!slot || !Edit([=] { return std::erase(slot->items, itemID) != 0; })) return;
    autoUseSetListeners.NotifyInOrder(&AutoUseSetListener::ItemChanged, playerOrDisciple, attrIndex);
}

void PlayerSetting::SetAutoUseThrehold(int playerOrDisciple, int attrIndex, int32_t threhold) {
    auto* slot = FindAutoUseSlot(playerOrDisciple, attrIndex);
    if (!slot) return;
    Edit([=] { slot->threshold = threhold; });
    // Unlike the item functions, this notifies the listeners even if the threshold stays the same.
    autoUseSetListeners.NotifyInOrder(&AutoUseSetListener::ThreholdChanged, playerOrDisciple, attrIndex, threhold);
}

}  // namespace tyrsk
