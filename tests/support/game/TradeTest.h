#pragma once

#include "gameBase/net/ServerTime.h"
#include "gameProtocal/tyrsk/Stall.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "gameProtocal/tyrsk/shop/TreasureShop.h"
#include "gameProtocal/tyrsk/trading/Trading.h"
#include "support/game/ItemsTest.h"

namespace support {

/// Returns the button with this text in the first row of a window that contains `label`.
inline engine::Node* ButtonBeside(Driver& player, const std::string& view, const std::string& label,
                                  const std::string& button) {
    for (engine::Node* row = player.WaitFor(view + "/" + label); row; row = row->Parent()) {
        if (!row->Get<tyrsk::ScrollItemsViewItem>()) continue;
        for (engine::Node* found : player.FindAll(view + "/" + button)) {
            if (found->FindInParents<tyrsk::ScrollItemsViewItem>()->GetNode() == row) return found;
        }
    }
    throw DriverError("the row of " + label + " has no " + button);
}

/// An ItemsTest with the messages that a server sends about stalls, the market and the merchant.
class TradeTest : public ItemsTest {
protected:
    using StallUpdate = tyrsk::NET_G2C_NEW_STALL_UPDATE_ITEM;
    using Listing = tyrsk::trading::tagTradingItemDataMsg;
    static constexpr int32_t kSeller = 31, kWolfCub = 2260, kFox = 2262;
    static constexpr uint8_t kStones = 1, kJade = 4;

    static int32_t DateIn(double seconds) {
        using tyrsk::ServerTime;
        return ServerTime::GetServFormatTime(ServerTime::Instance().GetServerTime().AddSeconds(seconds));
    }

    /// Returns an offer on the market. The item's serial is the id of its template.
    static Listing ListingOf(int32_t tmplId, int16_t count, int32_t price, int32_t state = 1, double hoursAgo = 0.5,
                             int32_t seller = kSeller) {
        return {{{tmplId, tmplId, 0, 0, count}}, seller, 0, price, count, state, 0, DateIn(-hoursAgo * 3600)};
    }

    static void SetStalling(int32_t roleId, bool on) {
        Receive(tyrsk::NET_SIS_set_role_state{roleId, on ? tyrsk::Constants::ERS_Stall : 0});
    }

    void ShowStallOf(int32_t roleId, std::vector<tyrsk::tagNewStallData> goods, int32_t offlineSince = 0) {
        OpenView("StallView", std::to_string(roleId));
        Receive(StallUpdate{StallUpdate::E_NEWSTALL_LOOK_OTHER, 0, roleId, offlineSince, std::move(goods)});
        Step();
    }

    static tyrsk::pet::tagPetInfo PetOf(int32_t id, int32_t kind) {
        tyrsk::pet::tagPetInfo pet{.baseRole = OwnRole(id)};
        pet.baseRole.dwTypeId = kind;
        pet.baseRole.eFightState = tyrsk::Constants::EHS_Sleep;
        return pet;
    }

    /// Offers an item from the open bag on the stall, at the recommended price.
    void PutOnStall(int32_t tmplId) {
        DoubleClickItem(*this, tmplId);
        Click("StallItemListingView/上架");
    }
};

}  // namespace support
