#pragma once

#include "gameConfigs/Constants.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/Money.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "support/game/ItemSteps.h"
#include "support/game/WorldTest.h"

namespace support {

/// A WorldTest whose player has items of the real content in the bag and the warehouse, and wears a sword.
class ItemsTest : public WorldTest {
protected:
    static constexpr int32_t kPill = 10001, kTreasureMap = 10003, kQiPill = 10004, kOil = 10009, kFang = 10101,
                             kHide = 10102, kWoodSword = 9000001, kFrostSword = 9000003, kCrown = 9000101;
    static constexpr int32_t kBag = tyrsk::Constants::EICT_Bag, kWare = tyrsk::Constants::EICT_RoleWare;

    ItemsTest() {
        using namespace tyrsk;
        NET_SIS_get_role_init_state_item state{.n16SzBag = 48, .n16SzRoleWare = 60, .n16BagWeight = 86};
        state.byData = {Stack(kPill, 12),
                        Stack(kOil, 2),
                        Stack(kFang, 46),
                        Stack(10002, 3),
                        Stack(10007, 5),
                        Stack(10008, 1),
                        Stack(10201, 2),
                        Stack(10401, 1),
                        Stack(10601, 8),
                        Stack(kTreasureMap, 1),
                        {NextSerial(), kHide, kWare, 0, 5}};
        tagItem& map = state.byData[9];
        map.dwTreasureMapId = kWilds, map.fTreasurePosX = 12.9f, map.fTreasurePosZ = -3.7f;
        state.byData[5].byBind = Constants::EBS_Bind;

        state.byEquip = {{Stack(kFrostSword, 1), FineSpec()},
                         {Stack(kCrown, 1), {.EquipAttitionalAtt = {{{10, 20}}}, .byQuality = 1, .nRating = 240}},
                         {{NextSerial(), kWoodSword, Constants::EICT_Equip, Constants::EEP_RightHand, 1},
                          {.EquipAttitionalAtt = {{{33, 2}, {34, 4}}}, .byMaxNewness = 20, .nRating = 120}}};
        Receive(state);
        Receive(NET_SIS_single_role_att_change{kPlayerId, static_cast<int32_t>(ActorAttrType::MaxBagWeight), 200});
        Receive(NET_SIS_get_role_init_state_money{.n64BagSilver = 12860});
    }

    static int64_t SerialOf(int32_t tmplId) {
        return tyrsk::Cache<tyrsk::ItemRegion>().FindItemByTmplId(kBag, tmplId)->item()->n64_serial;
    }
    void Inspect(int32_t tmplId, const char* view = "BagView") { InspectItem(*this, tmplId, view); }
    void Gain(int32_t tmplId, int16_t count) { Receive(tyrsk::NET_SIS_new_item_add{Stack(tmplId, count)}); }
    /// Sorts the bag as the server does after a request.
    static void Sort() {
        Receive(tyrsk::NET_SIS_item_reorder{0, kBag, tyrsk::Cache<tyrsk::ItemRegion>().GetSortedItemsContainer(kBag)});
    }

private:
    int64_t NextSerial() { return ++lastSerial; }
    tyrsk::tagItem Stack(int32_t tmplId, int16_t count) { return {NextSerial(), tmplId, kBag, nextIndex++, count}; }

    static tyrsk::tagEquipSpec FineSpec() {
        return {.nLevel = 2,
                .EquipAttitionalAtt = {{{33, 42}, {34, 68}, {35, 30}, {36, 45}}},
                .byLuck = 1,
                .byQuality = 3,
                .byMaxNewness = 80,
                .nRating = 1260,
                .dwHoleGemID = {10201},
                .sBestAtt = {{1}, {{{19, 300}}}}};
    }

    int64_t lastSerial = 0;
    int16_t nextIndex = 0;
};

}  // namespace support
