#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "gameCore/data/settings/AutoUseItemData.h"

namespace tyrsk {

/// The part of PlayerSetting that the "DefaultPlayerSetting" configuration may set: the field names are its JSON keys.
struct PlayerSettingValues {
    static constexpr int CASE_COUNT = 3;
    static constexpr int MAX_SKILL_CFG_NUM = 16;
    static constexpr int MAX_SPECIAL_SKILL_CFG_NUM = 4;
    static constexpr int MAX_ITEM_CFG_NUM = 5;

    /// The slots of one scheme. 0 means empty.
    template <size_t Slots>
    using Row = std::array<int32_t, Slots>;
    template <size_t Slots>
    using Grid = std::array<Row<Slots>, CASE_COUNT>;

    /// Each change that must be saved increases `currDataVersion`. When both are equal, there is nothing to save.
    int32_t currDataVersion = 0;
    int32_t saveDataVersion = 0;

    /// The current skill-bar scheme.
    int32_t caseIdx = 0;
    std::array<std::string, CASE_COUNT> caseName = {"方案一", "方案二", "方案三"};
    /// Short skill ids, the keys of SkillShow.
    Grid<MAX_SKILL_CFG_NUM> skillConfig{};
    Grid<MAX_SPECIAL_SKILL_CFG_NUM> spSkillConfig{};
    /// Item template ids.
    Grid<MAX_ITEM_CFG_NUM> itemConfig{};

    // Percentages that the player can set. Of these, only autoUseTpItem and autoUseRpItem take effect: each uses an
    // item when the HP falls below it. The other automatic item use follows `playerAutoUseData` and
    // `discipleAutoUseData`.
    uint8_t autoUseHpItem = 50;
    uint8_t autoUseHp2Item = 30;
    uint8_t autoUseMpItem = 50;
    uint8_t autoUseMp2Item = 30;
    uint8_t autoUseTpItem = 0;  // 0 is off
    uint8_t autoUseRpItem = 0;
    uint8_t petAutoUseHpItem = 50;
    uint8_t petAutoUseHp2Item = 30;
    uint8_t petAutoUseMpItem = 50;
    uint8_t petAutoUseMp2Item = 30;
    AutoUseItemData playerAutoUseData;
    AutoUseItemData discipleAutoUseData;

    bool blockMapChannelChat = false;  // stored but not used
    bool isOpenAutoAttack = true;
    bool hideOtherEffect = false;
    bool hideOtherPlayer = false;
    uint8_t realTimeShadowLevel = 0;  // 0 is off
    uint8_t fov = 35;                 // the camera's distance, in percent of its range
    bool freeCamera = false;
    uint8_t musicEffectVolume = 60;  // 0 to 100
    uint8_t audioEffectVolume = 60;
    uint8_t costConfirmWorldChat = 1;  // other than 0: ask before a paid world-chat line
    bool isOpenClickMove = true;
    bool isShowSimpleAvatar = false;

    std::vector<int32_t> enabledRecycleTypes;
    bool enabledAutoRecycle = false;
    bool enabledExcellentEquipRecycle = false;

    // The hot-fix module's selections. The lists hold values from 0 to 255.
    std::vector<int32_t> selectQualityData;
    std::vector<int32_t> selectLevelData;
    bool selectPetData = false;
    bool selectGemData = false;

    bool enableFloatingPlayerMoveJoyStick = true;  // not stored
};

}  // namespace tyrsk
