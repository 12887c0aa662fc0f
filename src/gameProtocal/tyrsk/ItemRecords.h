#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// One item, or one stack of equal items.
struct tagItem {
    int64_t n64_serial{};  // unique on the server; requests use it to identify the item
    int32_t dw_data_id{};  // ItemTmpl id
    int32_t eConType{};    // an EICT_ container
    int16_t n16Index{};    // slot in that container
    int16_t n16Num{};
    uint8_t bLock{};
    uint8_t bUsing{};
    uint8_t bCreateBind{};
    uint8_t byBind{};     // 0 tradeable, other values bound
    int32_t nUseTimes{};  // how often the item was used, or the wear of equipment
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

/// A bonus to one attribute. It is empty when the attribute is -1 or the amount is 0.
struct tagRoleAttEffect {
    int32_t eRoleAtt{};  // an ActorAttrType
    int32_t nValue{};
};

/// The excellent attributes of a piece of equipment.
struct sBestAttInfo {
    std::array<int16_t, 5> n16BestAttId{};  // EquipBestValue ids, 0 for none
    std::array<tagRoleAttEffect, 20> BestAttr{};
};

/// A change of one excellent attribute.
struct SChangeBestAttInfo {
    uint8_t byChangeBestPos{};
    int16_t n16BestAttId{};
    std::array<tagRoleAttEffect, 4> BestAttr{};
};

/// The additional data of equipment.
struct tagEquipSpec {
    int32_t nLevel{};  // strengthen level
    int32_t nCurLevelExp{};
    std::array<tagRoleAttEffect, 17> EquipAttitionalAtt{};
    uint8_t byLuck{};     // a signed number; a negative value is a curse
    uint8_t byQuality{};  // replaces the quality of the template
    uint8_t byConsolidateLevel{};
    uint8_t byHoleNum{};
    uint8_t byGFLock{};
    uint8_t byBrokenNum{};
    uint8_t byMaxNewness{};  // maximum durability, 0 for none
    bool bAutoDevelop{};
    uint8_t byMagicAttackTYpe{};  // attack mode of a flying treasure
    uint8_t byUseMagicHp{};  // byUseMagicHp and the next two fields: the thresholds of a flying treasure, in percent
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

/// One piece of equipment of another role, with the data that other players may see.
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
    uint8_t byLuck{};  // a signed number; a negative value is a curse
    uint8_t byQuality{};
    uint8_t byBrokenNum{};
    uint8_t byMaxNewness{};  // maximum durability
    sBestAttInfo sBestAtt{};
};

/// One move in the new order of a container.
struct tagItemOrder {
    int16_t n16OldIndex{};
    int16_t n16NewIndex{};
};

/// The use count and other changeable data of one item.
struct SItemInfoSync {
    int64_t n64Serial{};
    int32_t nUseTimes{};
    int32_t dwTreasureId{};
};

/// One kind of item that a role lost by dying.
struct SDeadLootItem {
    int32_t dwTypeId{};  // ItemTmpl id
    int16_t num{};
};

}  // namespace tyrsk
