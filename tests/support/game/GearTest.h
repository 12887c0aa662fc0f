#pragma once

#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "support/game/WorldTest.h"

namespace support {

/// A RouteTest with a player, a disciple and an empty bag. Tests put items of the real content into the bag.
class GearTest : public RouteTest {
protected:
    static constexpr int32_t kDiscipleId = 8;
    static constexpr int32_t kHealthPill = 10001, kManaPill = 10002, kFang = 10101, kHide = 10102, kDust = 10108;
    static constexpr int32_t kWoodSword = 9000001, kSteelSword = 9000002, kCrown = 9000101, kRobe = 9000202,
                             kRareRobe = 9000203, kRing = 9000901, kShield = 9001601, kFlyingSword = 9001801;

    GearTest() {
        Receive(tyrsk::NET_SIS_get_role_init_state_att{.baseRole = Member(kPlayerId, "林长风")});
        Receive(tyrsk::NET_SIS_get_role_init_state_item{.n16SzBag = 24, .n16SzRoleWare = 4});
        tyrsk::Cache<tyrsk::RoleRegion>().UpdateRoleBaseData(Member(kDiscipleId, "林小满"));
        tyrsk::Cache<tyrsk::ItemRegion>().InitAllItemContainers(kDiscipleId);
    }

    /// Puts an item into the first empty slot of the bag. Returns its serial.
    int64_t Give(int32_t tmplId, int16_t count = 1, uint8_t bind = 0) {
        const auto index =
            int16_t(tyrsk::Cache<tyrsk::ItemRegion>().FindEmptyItemGrid(tyrsk::Constants::EICT_Bag)->gridIndex);
        return Add({++lastSerial, tmplId, tyrsk::Constants::EICT_Bag, index, count, 0, 0, 0, bind});
    }
    int64_t Wear(int32_t tmplId, int16_t position, int32_t wear = 0) {
        return Add({++lastSerial, tmplId, tyrsk::Constants::EICT_Equip, position, 1, 0, 0, 0, 0, wear});
    }
    static void Remove(int64_t serial) {
        const auto grid = tyrsk::Cache<tyrsk::ItemRegion>().FindItemInAllContainers(serial);
        Receive(tyrsk::NET_SIS_item_remove{grid->container, serial, int16_t(grid->gridIndex)});
    }

    void OpenRoleInfo() { OpenView("RoleInfoView", tyrsk::Cache<tyrsk::RoleRegion>().PlayerBaseRoleData()); }
    /// Clicks something that opens or closes a window, and waits until the animation has ended.
    void ClickAndSettle(const Target& target) {
        Click(target);
        FinishLoading();
    }

private:
    static tyrsk::BaseRoleSync Member(int32_t id, const char* name) {
        tyrsk::BaseRoleSync role = WorldTest::OwnRole(id);
        role.szName = name;
        role.nAtt[size_t(tyrsk::ActorAttrType::SpiritMax)] = 100;
        return role;
    }

    static int64_t Add(const tyrsk::tagItem& item) {
        const config::ItemTmpl& tmpl = *config::ItemTmpl::Find(item.dw_data_id);
        if (tmpl.equip_position < 0) {
            tyrsk::Cache<tyrsk::ItemRegion>().AddNewItem(item);
        } else {
            tyrsk::tagEquip piece{item};
            piece.equipSpec.byQuality = uint8_t(tmpl.quality);
            piece.equipSpec.byMaxNewness = 10;
            tyrsk::Cache<tyrsk::ItemRegion>().AddNewEquip(piece);
        }
        return item.n64_serial;
    }

    int64_t lastSerial = 0;
};

}  // namespace support
