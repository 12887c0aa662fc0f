#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "Zevrin.CoreModule/OrderedMap.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/settings/PlayerSettingValues.h"

namespace zevrin {
class IReadableBuffer;
}

namespace config {
struct SkillShow;
}

namespace tyrsk {

struct NET_S2C_Get_Operation_Data;

/// The settings of the role in play, which the game server stores as one block of bytes (blob). Read the fields
/// directly, but change them only through the functions of this class. Most of them use Edit, so that the next save
/// sends the change, and so that the change is not lost when the saved settings arrive late.
class PlayerSetting : public PlayerSettingValues {
public:
    /// The values of `playerOrDisciple`.
    static constexpr int kPlayer = 0;
    static constexpr int kDisciple = 1;

    /// Notified in the order of registration.
    class AutoUseSetListener {
    public:
        virtual void ThreholdChanged(int playerOrDisciple, int attrIndex, int value) = 0;
        virtual void ItemChanged(int playerOrDisciple, int attrIndex) = 0;

    protected:
        ~AutoUseSetListener() = default;
    };

    static PlayerSetting& Instance();
    /// The values for a new player, and for settings that cannot be read.
    static PlayerSetting& DefaultPlayerSetting();

    PlayerSetting();

    /// Sets the PlayerSettingValues that a JSON object contains. Throws FormatError and changes nothing when the text
    /// is malformed.
    void LoadConfig(std::string_view text);
    void Init() { SetByOther(DefaultPlayerSetting()); }
    /// Copies `other`, but keeps the version counters, the hot-fix selections and the joystick setting. Clears the
    /// automatic devouring.
    void SetByOther(const PlayerSetting& other);
    void AddCurrentDataVersion() {
        Edit([] {});
    }

    // Loading from the server, and saving

    /// Resets the record to the defaults until the reply arrives. If an earlier request is still unanswered, for
    /// example after a change of server, the record keeps the changes made since that request.
    void RequestFromServer();
    bool AwaitsReply() const { return awaitsReply; }
    /// Loads the settings from the reply, and then repeats the changes made since the request. Uses the defaults when
    /// the blob is missing, damaged or of another version.
    void Setup(const NET_S2C_Get_Operation_Data& servData);
    /// Sends the blob if anything has changed since it was last read or sent. If the saved settings have not arrived
    /// yet, sends it after they have.
    void RequestSaveToServer();
    /// Discards an unanswered request and the changes made since, because the player may enter with another role.
    void AbandonRequest();
    /// Also empties `selectQualityData`, which is never stored.
    std::vector<uint8_t> Encode();
    /// Returns false when the blob is damaged or of another version. A damaged blob may already have changed
    /// `variables` and the automatic devouring.
    bool Decode(std::span<const uint8_t> data);
    /// The version of the blob's format. Blobs of other versions are ignored.
    static const std::string& ClassVersion();

    // Single values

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

    // These changes do not raise `currDataVersion`. The hot-fix module calls AddCurrentDataVersion for them.

    void ChangeSelectQuality(std::vector<int32_t> values) { SetUncounted(selectQualityData, std::move(values)); }
    void ChangeSelectLevel(std::vector<int32_t> values) { SetUncounted(selectLevelData, std::move(values)); }
    void ChangeSelectPet(bool value) { SetUncounted(selectPetData, value); }
    void ChangeSelectGem(bool value) { SetUncounted(selectGemData, value); }

    int32_t GetVariable(int32_t key, int32_t defaultValue) const;
    void SetVariable(int32_t key, int32_t value);

    // The schemes: three arrangements of the skill bar, between which the player can switch. Functions without a
    // scheme's index use the current scheme, except SetNormalSkillConfig.

    /// Logs an error and does nothing when there is no such scheme.
    void SetCaseIdx(int32_t idx);
    void SetCaseName(std::string name) { SetCaseName(caseIdx, std::move(name)); }
    void SetCaseName(int32_t idx, std::string name);
    Row<MAX_SKILL_CFG_NUM> GetSkillConfig() const { return skillConfig[caseIdx]; }
    Row<MAX_SPECIAL_SKILL_CFG_NUM> GetSpSkillConfig() const { return spSkillConfig[caseIdx]; }
    Row<MAX_ITEM_CFG_NUM> GetItemConfig() const { return itemConfig[caseIdx]; }
    /// The next three functions also remove the id from the other slots of the row. They return false when there is no
    /// slot `pos`.
    bool SetSkillConfig(uint8_t pos, int32_t skillShortId) { return SetSlot(skillConfig, pos, skillShortId); }
    bool SetSpSkillConfig(uint8_t pos, int32_t skillShortId) { return SetSlot(spSkillConfig, pos, skillShortId); }
    bool SetItemConfig(uint8_t pos, int32_t itemDataId) { return SetSlot(itemConfig, pos, itemDataId); }
    void ClearSkillConfig(int32_t skillShortId) { ClearSlots(skillConfig, skillShortId); }
    void ClearSpSkillConfig(int32_t skillShortId) { ClearSlots(spSkillConfig, skillShortId); }
    void ClearItemConfig(int32_t itemDataId) { ClearSlots(itemConfig, itemDataId); }
    /// Sets this slot in all three schemes.
    void SetNormalSkillConfig(uint8_t pos, int32_t skillShortId);
    /// Puts the skill into the first empty slot of its row, and saves. Skips the slot of the normal attack. Returns
    /// false when the skill does not belong on the bar, or already has a slot before the first empty one. Returns true
    /// when the row is full.
    bool AutoInsertSkill(int32_t skillShortId);
    /// Removes the skills that do not belong on the skill bar. If `skillType` is kSpecialSkill, checks the special row,
    /// otherwise the skill row.
    void ModifySkillConfig(int32_t skillType);

    // Automatic devouring: how many of each item template to keep.

    const OrderedMap<int32_t, int32_t>& GetAutoDevourConfig() const { return autoDevour; }
    int GetAutoDevourCount() const { return static_cast<int>(autoDevour.size()); }
    void SetDevour(int32_t id, int32_t num);
    void DeleteDevour(int32_t id);
    int32_t GetDevourResidueNum(int32_t id) const;
    bool HaveDevour(int32_t id) const { return autoDevour.contains(id); }

    // Automatic item use. Logs an error and does nothing when there is no such owner or slot.

    AutoUseItemData* GetAutoUseItemData(int playerOrDisciple);
    void SetAutoUseItem(int playerOrDisciple, int attrIndex, int32_t itemID);
    void RemoveAutoUseItem(int playerOrDisciple, int attrIndex, int32_t itemID);
    void SetAutoUseThrehold(int playerOrDisciple, int attrIndex, int32_t threhold);
    void AddAutoUseSetListener(AutoUseSetListener* listener) { autoUseSetListeners.Add(listener); }
    void RemoveAutoUseSetListener(AutoUseSetListener* listener) { autoUseSetListeners.Remove(listener); }

    /// Any feature may store its values here.
    std::map<int32_t, int32_t> variables;

private:
    /// The `skillLabel` of skills that belong to the special row.
    static constexpr int32_t kSpecialSkill = 1;

    static bool IsScheme(int32_t idx) { return idx >= 0 && idx < CASE_COUNT; }

    /// Runs `operation`, which changes the record. The next save sends the change, unless `operation` returns false.
    /// Until the saved settings arrive, the operation is also stored, and then repeated on them. So it must own its
    /// arguments, and look up the current scheme each time.
    template <class Operation>
    bool Edit(Operation operation) {
        if constexpr (std::is_void_v<std::invoke_result_t<Operation>>) {
            return Apply([=] { return operation(), true; });
        } else {
            return Apply(std::move(operation));
        }
    }
    bool Apply(std::function<bool()> edit);

    template <class T>
    bool Change(T& field, T value) {
        return Edit([&field, value] { return std::exchange(field, value) != value; });
    }
    template <class T>
    void SetUncounted(T& field, T value) {
        Edit([&field, value = std::move(value)] {
            field = value;
            return false;
        });
    }

    template <size_t Slots>
    bool SetSlot(Grid<Slots>& grid, uint8_t pos, int32_t id) {
        if (pos >= Slots) return false;
        ClearSlots(grid, id);
        return Edit([this, &grid, pos, id] { grid[caseIdx][pos] = id; });
    }
    template <size_t Slots>
    void ClearSlots(Grid<Slots>& grid, int32_t id) {
        Edit([this, &grid, id] { std::ranges::replace(grid[caseIdx], id, 0); });
    }

    std::span<int32_t> SkillRow(int32_t skillType);
    /// The first slot in the skill's row that is empty or already has the skill. Null when there is none.
    int32_t* FindPlaceFor(const config::SkillShow& skill);
    AutoUseItemData::AutoUseItemMetaData* FindAutoUseSlot(int playerOrDisciple, int attrIndex);
    /// Passes all fields after the blob's header to `stream`, in their stored order.
    template <class Stream>
    void Transfer(Stream& stream);

    bool awaitsReply = false;
    std::vector<std::function<bool()>> earlyEdits;
    /// A save was requested before the reply arrived.
    bool saveIsDue = false;
    OrderedMap<int32_t, int32_t> autoDevour;
    ListenerList<AutoUseSetListener> autoUseSetListeners;
};

}  // namespace tyrsk
