#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// One item instance.
struct tagItem {
    int64_t n64_serial{};  // unique on the server; names the item in every request
    int32_t dw_data_id{};  // ItemTmpl id
    int32_t eConType{};    // an EICT_ container
    int16_t n16Index{};    // slot in that container
    int16_t n16Num{};
    uint8_t bLock{};
    uint8_t bUsing{};
    uint8_t bCreateBind{};
    uint8_t byBind{};     // 0 is tradeable, anything else bound
    int32_t nUseTimes{};  // uses spent, or the wear of equipment
    int32_t dw_account_id{};
    int32_t dwOwnerID{};
    int32_t dwHeroId{};  // the disciple or pet that wears it
    int32_t eCreateMode{};
    int32_t dwCreatorID{};
    int32_t dw1stGainTime{};  // packed server date, 0 for none
    int32_t dwTreasureId{};
    int32_t dwTreasureMapId{};
    float fTreasurePosX{};
    float fTreasurePosZ{};
};

/// One attribute modifier; it is empty when its attribute is -1 or its amount 0.
struct tagRoleAttEffect {
    int32_t eRoleAtt{};  // an ActorAttrType
    int32_t nValue{};
};

/// The excellent attributes of a piece of equipment.
struct sBestAttInfo {
    std::array<int16_t, 5> n16BestAttId{};  // EquipBestValue ids, 0 for none
    std::array<tagRoleAttEffect, 20> BestAttr{};
};

/// A change to one excellent attribute.
struct SChangeBestAttInfo {
    uint8_t byChangeBestPos{};
    int16_t n16BestAttId{};
    std::array<tagRoleAttEffect, 4> BestAttr{};
};

/// What a piece of equipment has beyond an ordinary item.
struct tagEquipSpec {
    int32_t nLevel{};  // strengthen level
    int32_t nCurLevelExp{};
    std::array<tagRoleAttEffect, 17> EquipAttitionalAtt{};
    uint8_t byLuck{};     // read as signed: below 0 is a curse
    uint8_t byQuality{};  // overrides the template's grade
    uint8_t byConsolidateLevel{};
    uint8_t byHoleNum{};
    uint8_t byGFLock{};
    uint8_t byBrokenNum{};
    uint8_t byMaxNewness{};  // maximum durability, 0 for none
    bool bAutoDevelop{};
    uint8_t byMagicAttackTYpe{};  // attack mode of a flying treasure
    uint8_t byUseMagicHp{};       // this and the next two: its thresholds, in per cent
    uint8_t byUseMagicMp{};
    uint8_t byUseMagicSpirit{};
    int32_t nRating{};
    std::array<int32_t, 5> dwHoleGemID{};  // ItemTmpl ids, 0 for an empty hole
    int32_t nAttExalt{};
    int16_t n16UpgradeSuccessPro{};
    int16_t n16UpgradeBrokenPro{};
    int16_t nUpgradeTimes{};
    int16_t nBestTimes{};
    int32_t nLuckOil{};
    sBestAttInfo sBestAtt{};
    SChangeBestAttInfo sChangeBestAtt{};
};

/// One piece of equipment.
struct tagEquip {
    tagItem sItem{};
    tagEquipSpec equipSpec{};
};

/// One piece that another role wears, as far as others may see it.
struct tagEquipViewInfo {
    int32_t dw_data_id{};
    int32_t dw1stGainTime{};
    int32_t eCreateMode{};
    int32_t dwCreateID{};
    int32_t dwCreatorID{};
    int32_t dwCreateTime{};
    int32_t dwNameID{};
    int32_t nRating{};
    int16_t nPos{};  // an EEP_ position
    uint8_t byBind{};
    uint8_t byType{};
    int32_t nUseTimes{};
    std::array<tagRoleAttEffect, 17> EquipAttitionalAtt{};
    std::array<int32_t, 5> dwHoleGemID{};
    int32_t nLevel{};  // strengthen level
    uint8_t byLuck{};  // read as signed: below 0 is a curse
    uint8_t byQuality{};
    uint8_t byBrokenNum{};
    uint8_t byMaxNewness{};  // maximum durability
    sBestAttInfo sBestAtt{};
};

/// One move of a sort.
struct tagItemOrder {
    int16_t n16OldIndex{};
    int16_t n16NewIndex{};
};

/// The new counters of one item.
struct SItemInfoSync {
    int64_t n64Serial{};
    int32_t nUseTimes{};
    int32_t dwTreasureId{};
};

/// One item lost at death.
struct SDeadLootItem {
    int32_t dwTypeId{};  // ItemTmpl id
    int16_t num{};
};

}  // namespace tyrsk
