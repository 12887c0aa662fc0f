/// Codes of items, currencies and shops. "gameConfigs/Constants.h" has the names that the player sees for such codes.
#pragma once

#include <cstdint>

namespace tyrsk::Constants {

/// Item containers.
inline constexpr uint8_t EICT_Bag = 1;
inline constexpr uint8_t EICT_Quest = 2;
inline constexpr uint8_t EICT_GuildWare = 3;
inline constexpr uint8_t EICT_RoleWare = 4;
inline constexpr uint8_t EICT_Equip = 5;
inline constexpr uint8_t EICT_EquipUpgrade = 6;
inline constexpr uint8_t EICT_EquipStorageBag = 16;
inline constexpr uint8_t EICT_Pool = 100;
inline constexpr uint8_t EICT_PetEquip = 101;
inline constexpr uint8_t EICT_Stall = 102;

/// Equipment positions.
inline constexpr int32_t EEP_None = -1;
inline constexpr int32_t EEP_RightHand = 0;
inline constexpr int32_t EEP_Hamlet = 1;
inline constexpr int32_t EEP_Body = 2;
inline constexpr int32_t EEP_Feet = 3;
inline constexpr int32_t EEP_Body1 = 4;
inline constexpr int32_t EEP_Wrist1 = 5;
inline constexpr int32_t EEP_Wrist2 = 6;
inline constexpr int32_t EEP_Waist = 7;
inline constexpr int32_t EEP_Neck = 8;
inline constexpr int32_t EEP_Finger1 = 9;
inline constexpr int32_t EEP_Finger2 = 10;
inline constexpr int32_t EEP_Shipin1 = 11;
inline constexpr int32_t EEP_Fashion = 12;
inline constexpr int32_t EEP_BagGrid = 13;
inline constexpr int32_t EEP_Hair = 14;
inline constexpr int32_t EEP_Blood = 15;
inline constexpr int32_t EEP_LeftHand = 16;
inline constexpr int32_t EEP_Leg = 17;
inline constexpr int32_t EEP_Head = 18;
inline constexpr int32_t Equip_Magic_Pos = 18;

/// Pet equipment.
inline constexpr int32_t kPetEquipSlotCount = 3;

/// Item ids; those above ITEM_ID_EQUIP_START are equipment.
inline constexpr int32_t ITEM_ID_GOLD_REWARD = 8999999;
inline constexpr int32_t ITEM_ID_YUANBAO_REWARD = 8888888;
inline constexpr int32_t ITEM_ID_EQUIP_START = 9000000;

/// Values of ItemTmpl::special_function: what happens when an item is used.
inline constexpr uint8_t ITEM_FUNC_LearnSkill = 8;
inline constexpr uint8_t ITEM_FUNC_luckYou = 4;
inline constexpr uint8_t ITEM_FUNC_sendCommand = 79;
inline constexpr uint8_t ITEM_FUNC_VerifyBox = 80;
inline constexpr uint8_t ITEM_FUNC_TreasureMap = 84;
inline constexpr uint8_t ITEM_FUNC_Plant = 85;
inline constexpr uint8_t ITEM_FUNC_PlantSpeedWater = 86;
inline constexpr uint8_t ITEM_FUNC_YangHunShui = 87;
inline constexpr uint8_t ITEM_FUNC_Recipe = 88;
inline constexpr uint8_t ITEM_FUNC_LingFu = 89;
inline constexpr uint8_t ITEM_FUNC_BreakUp = 90;
inline constexpr uint8_t ITEM_FUNC_EXP = 91;
inline constexpr uint8_t ITEM_FUNC_SpellMatrix = 92;

/// Values of ItemTmpl::quickUseType.
inline constexpr uint8_t ITEM_USE_TYPE_1 = 1;
inline constexpr uint8_t ITEM_USE_TYPE_2 = 2;
inline constexpr uint8_t ITEM_USE_TYPE_3 = 3;

/// Values of ItemTmpl::canUseType: who can use an item.
inline constexpr uint8_t BagItemNotUseType = 0;
inline constexpr uint8_t BagItemAllUseType = 1;
inline constexpr uint8_t BagItemMonsterUseType = 2;
inline constexpr uint8_t BagItemRoleUseType = 3;
inline constexpr uint8_t BagItemPlayerUseType = 4;

/// Ways to get an item.
inline constexpr int16_t kItemAquireModeUnpack = 96;

/// Bind states.
inline constexpr uint8_t EBS_Unknown = 0;
inline constexpr uint8_t EBS_Unbind = 1;
inline constexpr uint8_t EBS_Bind = 2;
inline constexpr uint8_t EBS_NPC_Bind = 3;
inline constexpr uint8_t EBS_SYSTEM_Bind = 4;
inline constexpr uint8_t EBS_Equip_Bind = 5;
inline constexpr uint8_t EBS_Mohun_Bind = 6;

/// Currencies.
inline constexpr uint8_t ECCT_BagSilver = 1;
inline constexpr uint8_t ECCT_BagDiamond = 2;
inline constexpr uint8_t ECCT_Library = 3;
inline constexpr uint8_t ECCT_BaiBaoYuanBao = 4;
inline constexpr uint8_t ECCT_ExchangeVolume = 5;
inline constexpr uint8_t ECCT_BagBindSilver = 6;
inline constexpr uint8_t ECCT_Exploits = 7;
inline constexpr uint8_t ECCT_RechargeGift = 8;

/// Tabs of the mall.
inline constexpr int32_t BigGiftMallShopLabel = 9;
inline constexpr int32_t MallShopLabel = 10;
inline constexpr int32_t CelebrityMallShopLabel = 11;

}  // namespace tyrsk::Constants
