#include "gameCore/data/settings/PlayerSetting.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/tables/SkillShow.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/SkillIds.h"
#include "gameCore/ui/GameAudioManager.h"

namespace tyrsk {
namespace {

constexpr int32_t kUseTypeOffTheBar = 2;
constexpr int32_t kLabelOffTheBar = 2;
constexpr int32_t kFirstFullSkillId = 1000001;

/// Old records hold full skill ids.
bool MayStayOnTheBar(int32_t slot) {
    const auto* show = config::SkillShow::Find(slot < kFirstFullSkillId ? slot : ShortId(slot));
    return show && show->UseType != kUseTypeOffTheBar && show->skillLabel != kLabelOffTheBar;
}

}  // namespace

void PlayerSetting::ChangeMusicEffectVolume(uint8_t value) {
    if (!Change(musicEffectVolume, value)) return;
    GameAudioManager::Instance().UpdateBgmVolume();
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
    if (ExistRecycleType(recycleType)) return;
    enabledRecycleTypes.push_back(recycleType);
    ++currDataVersion;
    Raise(AutoRecycleChanged{});
}

void PlayerSetting::RemoveRecycleType(int32_t recycleType) {
    if (std::erase(enabledRecycleTypes, recycleType) == 0) return;
    ++currDataVersion;
    Raise(AutoRecycleChanged{});
}

bool PlayerSetting::ExistRecycleType(int32_t recycleType) const {
    return std::ranges::find(enabledRecycleTypes, recycleType) != enabledRecycleTypes.end();
}

int32_t PlayerSetting::GetVariable(int32_t key, int32_t defaultValue) const {
    const auto found = variables.find(key);
    return found == variables.end() ? defaultValue : found->second;
}

void PlayerSetting::SetVariable(int32_t key, int32_t value) {
    variables[key] = value;
    ++currDataVersion;
}

void PlayerSetting::SetCaseIdx(int32_t idx) {
    if (!IsScheme(idx)) return Logger::Error("SetCaseIdx: there is no scheme {0}", idx);
    caseIdx = idx;
    ++currDataVersion;
}

void PlayerSetting::SetCaseName(std::string name) {
    caseName[caseIdx] = std::move(name);
    ++currDataVersion;
}

bool PlayerSetting::SetSlot(std::span<int32_t> row, uint8_t pos, int32_t id) {
    if (pos >= row.size()) return false;
    ClearSlots(row, id);
    row[pos] = id;
    ++currDataVersion;
    return true;
}

void PlayerSetting::ClearSlots(std::span<int32_t> row, int32_t id) {
    std::ranges::replace(row, id, 0);
    ++currDataVersion;
}

void PlayerSetting::SetNormalSkillConfig(uint8_t pos, int32_t skillShortId) {
    if (pos >= MAX_SKILL_CFG_NUM) return;
    for (auto& row : skillConfig) row[pos] = skillShortId;
    ++currDataVersion;
}

std::span<int32_t> PlayerSetting::SkillRow(int32_t skillType) {
    if (skillType == kSpecialSkill) return spSkillConfig[caseIdx];
    return skillConfig[caseIdx];
}

bool PlayerSetting::AutoInsertSkill(int32_t skillShortId) {
    const auto* show = config::SkillShow::Find(skillShortId);
    if (!show || show->UseType == kUseTypeOffTheBar || show->skillLabel > kSpecialSkill) return false;

    if (awaitsServerCopy) changedEarly.push_back([this, skillShortId] { AutoInsertSkill(skillShortId); });
    const int firstSlot = show->skillLabel == kSpecialSkill ? 0 : 1;
    for (int32_t& slot : SkillRow(show->skillLabel).subspan(firstSlot)) {
        if (slot == skillShortId) return false;
        if (slot != 0) continue;
        slot = skillShortId;
        ++currDataVersion;
        RequestSaveToServer();
        break;
    }
    return true;
}

void PlayerSetting::ModifySkillConfig(int32_t skillType) {
    bool cleared = false;
    for (int32_t& slot : SkillRow(skillType)) {
        if (slot == 0 || MayStayOnTheBar(slot)) continue;
        slot = 0;
        cleared = true;
    }
    if (cleared) ++currDataVersion;
}

void PlayerSetting::SetDevour(int32_t id, int32_t num) {
    autoDevour[id] = num;
    ++currDataVersion;
}

void PlayerSetting::DeleteDevour(int32_t id) {
    if (autoDevour.erase(id) != 0) ++currDataVersion;
}

int32_t PlayerSetting::GetDevourResidueNum(int32_t id) const {
    const int32_t* num = autoDevour.Find(id);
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
    if (attrIndex >= 0 && attrIndex < AutoUseItemData::kSlotCount) return &data->autoUseData[attrIndex];
    Logger::Error("AutoUseItemData has no slot {0}", attrIndex);
    return nullptr;
}

void PlayerSetting::SetAutoUseItem(int playerOrDisciple, int attrIndex, int32_t itemID) {
    auto* slot = FindAutoUseSlot(playerOrDisciple, attrIndex);
    if (!slot || std::ranges::find(slot->items, itemID) != slot->items.end()) return;
    slot->items.push_back(itemID);
    autoUseSetListeners.NotifyInOrder(&AutoUseSetListener::ItemChanged, playerOrDisciple, attrIndex);
    ++currDataVersion;
}

void PlayerSetting::RemoveAutoUseItem(int playerOrDisciple, int attrIndex, int32_t itemID) {
    auto* slot = FindAutoUseSlot(playerOrDisciple, attrIndex);
    if (!slot || std::erase(slot->items, itemID) == 0) return;
    autoUseSetListeners.NotifyInOrder(&AutoUseSetListener::ItemChanged, playerOrDisciple, attrIndex);
    ++currDataVersion;
}

void PlayerSetting::SetAutoUseThrehold(int playerOrDisciple, int attrIndex, int32_t threhold) {
    auto* slot = FindAutoUseSlot(playerOrDisciple, attrIndex);
    if (!slot) return;
    slot->threshold = threhold;
    autoUseSetListeners.NotifyInOrder(&AutoUseSetListener::ThreholdChanged, playerOrDisciple, attrIndex, threhold);
    ++currDataVersion;
}

}  // namespace tyrsk
