#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "Zevrin.CoreModule/OrderedMap.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/settings/PlayerSettingValues.h"

namespace zevrin {
class IReadableBuffer;
}

namespace tyrsk {

struct NET_S2C_Get_Operation_Data;

/// The settings of the role in play, which the game server keeps as one blob. Read the fields directly; change them
/// through the operations, which count the change so that the next RequestSaveToServer sends it.
class PlayerSetting : public PlayerSettingValues {
public:
    /// The values of `playerOrDisciple`.
    static constexpr int kPlayer = 0;
    static constexpr int kDisciple = 1;

    /// Told in the order of registration.
    class AutoUseSetListener {
    public:
        virtual void ThreholdChanged(int playerOrDisciple, int attrIndex, int value) = 0;
        virtual void ItemChanged(int playerOrDisciple, int attrIndex) = 0;

    protected:
        ~AutoUseSetListener() = default;
    };

    static PlayerSetting& Instance();
    /// What a fresh or unreadable record starts from.
    static PlayerSetting& DefaultPlayerSetting();

    PlayerSetting();

    /// Overwrites the PlayerSettingValues that a JSON object names. Throws FormatError, changing nothing, on bad text.
    void LoadConfig(std::string_view text);
    void Init() { SetByOther(DefaultPlayerSetting()); }
    /// Keeps this record's counters, hot-fix selections and joystick choice, and resets devouring.
    void SetByOther(const PlayerSetting& other);
    void AddCurrentDataVersion() { ++currDataVersion; }

    // The server's copy

    /// Goes back to the defaults until the answer comes, and saves nothing meanwhile.
    void RequestFromServer();
    /// A missing, damaged or foreign blob gives the defaults.
    void Setup(const NET_S2C_Get_Operation_Data& servData);
    /// Sends the blob if anything has changed since it was last read or sent.
    void RequestSaveToServer();
    /// Also empties `selectQualityData`, which is never stored.
    std::vector<uint8_t> Encode();
    /// After a failure the record may be partly read: Init it.
    bool Decode(std::span<const uint8_t> data);
    /// Blobs of any other version are ignored.
    static const std::string& ClassVersion();

    // Single values. Giving the value that is stored does nothing.

    void ChangeAutoUseHpItem(uint8_t value) { Change(autoUseHpItem, value); }
    void ChangeAutoUseHp2Item(uint8_t value) { Change(autoUseHp2Item, value); }
    void ChangeAutoUseMpItem(uint8_t value) { Change(autoUseMpItem, value); }
    void ChangeAutoUseMp2Item(uint8_t value) { Change(autoUseMp2Item, value); }
    void ChangeAutoUseRpItem(uint8_t value) { Change(autoUseRpItem, value); }
    void ChangeAutoUseTpItem(uint8_t value) { Change(autoUseTpItem, value); }
    void ChangePetAutoUseHpItem(uint8_t value) { Change(petAutoUseHpItem, value); }
    void ChangePetAutoUseHp2Item(uint8_t value) { Change(petAutoUseHp2Item, value); }
    void ChangePetAutoUseMpItem(uint8_t value) { Change(petAutoUseMpItem, value); }
    void ChangePetAutoUseMp2Item(uint8_t value) { Change(petAutoUseMp2Item, value); }
    void ChangeAudioEffectVolume(uint8_t value) { Change(audioEffectVolume, value); }
    void ChangeHideOtherEffect(bool value) { Change(hideOtherEffect, value); }
    void ChangeIsOpenAutoAttack(bool value) { Change(isOpenAutoAttack, value); }
    void ChangeIsOpenClickMove(bool value) { Change(isOpenClickMove, value); }
    void ChangeEnableFloatingPlayerMoveJoyStick(bool value) { Change(enableFloatingPlayerMoveJoyStick, value); }
    void ChangeEnabledAutoRecycle(bool value) { Change(enabledAutoRecycle, value); }
    void ChangeMusicEffectVolume(uint8_t value);
    void ChangeFov(uint8_t value);
    void ChangeFreeCamera(bool isFree);
    void ChangeHideOtherPlayer(bool value);
    void ChangeShowSimpleAvatar(bool value);
    void ChangeShadowLevel(uint8_t level);
    void ChangeEnabledExcellentEquipRecycle(bool value);
    /// Saves at once.
    void ChangeCostConfirmWorldChat(uint8_t nv);

    void AddRecycleType(int32_t recycleType);
    void RemoveRecycleType(int32_t recycleType);
    bool ExistRecycleType(int32_t recycleType) const;

    // The hot-fix module counts these changes itself.

    void ChangeSelectQuality(std::vector<int32_t> values) { selectQualityData = std::move(values); }
    void ChangeSelectLevel(std::vector<int32_t> values) { selectLevelData = std::move(values); }
    void ChangeSelectPet(bool value) { selectPetData = value; }
    void ChangeSelectGem(bool value) { selectGemData = value; }

    int32_t GetVariable(int32_t key, int32_t defaultValue) const;
    void SetVariable(int32_t key, int32_t value);

    // Schemes. All but SetNormalSkillConfig work on the current one.

    /// An index that is no scheme is logged and refused.
    void SetCaseIdx(int32_t idx);
    void SetCaseName(std::string name);
    Row<MAX_SKILL_CFG_NUM> GetSkillConfig() const { return skillConfig[caseIdx]; }
    Row<MAX_SPECIAL_SKILL_CFG_NUM> GetSpSkillConfig() const { return spSkillConfig[caseIdx]; }
    Row<MAX_ITEM_CFG_NUM> GetItemConfig() const { return itemConfig[caseIdx]; }
    /// The id leaves any other slot of the row. False when `pos` is no slot.
    bool SetSkillConfig(uint8_t pos, int32_t skillShortId) { return SetSlot(skillConfig[caseIdx], pos, skillShortId); }
    bool SetSpSkillConfig(uint8_t pos, int32_t skillShortId) {
        return SetSlot(spSkillConfig[caseIdx], pos, skillShortId);
    }
    bool SetItemConfig(uint8_t pos, int32_t itemDataId) { return SetSlot(itemConfig[caseIdx], pos, itemDataId); }
    void ClearSkillConfig(int32_t skillShortId) { ClearSlots(skillConfig[caseIdx], skillShortId); }
    void ClearSpSkillConfig(int32_t skillShortId) { ClearSlots(spSkillConfig[caseIdx], skillShortId); }
    void ClearItemConfig(int32_t itemDataId) { ClearSlots(itemConfig[caseIdx], itemDataId); }
    /// Writes that slot of all three schemes.
    void SetNormalSkillConfig(uint8_t pos, int32_t skillShortId);
    /// Puts the skill into the first empty slot of its row, which the normal attack's is not, and saves. False for a
    /// skill that does not belong on the bar or stands before that slot; a full row gives true.
    bool AutoInsertSkill(int32_t skillShortId);
    /// Empties the slots whose skill does not belong on the bar: of the special row for type 1, else of the skill row.
    void ModifySkillConfig(int32_t skillType);

    // Automatic devouring: how many of each item template to keep.

    const OrderedMap<int32_t, int32_t>& GetAutoDevourConfig() const { return autoDevour; }
    int GetAutoDevourCount() const { return static_cast<int>(autoDevour.size()); }
    void SetDevour(int32_t id, int32_t num);
    void DeleteDevour(int32_t id);
    int32_t GetDevourResidueNum(int32_t id) const;
    bool HaveDevour(int32_t id) const { return autoDevour.contains(id); }

    // Automatic potion use. An owner or a slot that does not exist is logged and skipped.

    AutoUseItemData* GetAutoUseItemData(int playerOrDisciple);
    void SetAutoUseItem(int playerOrDisciple, int attrIndex, int32_t itemID);
    void RemoveAutoUseItem(int playerOrDisciple, int attrIndex, int32_t itemID);
    void SetAutoUseThrehold(int playerOrDisciple, int attrIndex, int32_t threhold);
    void AddAutoUseSetListener(AutoUseSetListener* listener) { autoUseSetListeners.Add(listener); }
    void RemoveAutoUseSetListener(AutoUseSetListener* listener) { autoUseSetListeners.Remove(listener); }

    /// Free for any feature.
    std::map<int32_t, int32_t> variables;

private:
    /// The `skillLabel` of the skills of the special row.
    static constexpr int32_t kSpecialSkill = 1;

    static bool IsScheme(int32_t idx) { return idx >= 0 && idx < CASE_COUNT; }

    template <class T>
    bool Change(T& field, T value) {
        if (field == value) return false;
        field = value;
        ++currDataVersion;
        if (awaitsServerCopy) changedEarly.push_back([this, &field, value] { Change(field, value); });
        return true;
    }

    bool SetSlot(std::span<int32_t> row, uint8_t pos, int32_t id);
    void ClearSlots(std::span<int32_t> row, int32_t id);
    std::span<int32_t> SkillRow(int32_t skillType);
    AutoUseItemData::AutoUseItemMetaData* FindAutoUseSlot(int playerOrDisciple, int attrIndex);
    /// Hands everything that follows the blob's header to `stream`, in stored order.
    template <class Stream>
    void Transfer(Stream& stream);

    bool awaitsServerCopy = false;
    /// What has been done to the defaults, to be done again to the server's copy.
    std::vector<std::function<void()>> changedEarly;
    OrderedMap<int32_t, int32_t> autoDevour;
    ListenerList<AutoUseSetListener> autoUseSetListeners;
};

}  // namespace tyrsk
