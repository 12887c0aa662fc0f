/*
 * Stages the shops, the player's stall, another role's stall and the trading house. The views are
 * opened first in most entries and then filled by messages sent through Receive, after which rows
 * are chosen by item name. Buttons that repeat in each row are found with ButtonBeside, and items
 * are put forward by double-clicking them. Item views that draw on the player's belongings open
 * BagView first.
 */
#include "gallery/Gallery.h"
#include "gameConfigs/tables/MallShop.h"
#include "gameCore/trade/BuyConfirmView.h"
#include "gameProtocal/tyrsk/Mall.h"
#include "gameProtocal/tyrsk/Names.h"
#include "support/game/TradeTest.h"

namespace tyrsk {
namespace {

using support::ButtonBeside;
using support::TradeTest;

GALLERY_WITH(TradeTest, ShopView) {
    OpenView("ShopView");
    NET_SIS_mall_item mall;
    // Turns the whole mall table into the server's message, one row per offer, so the shop follows
    // the configuration. Label and cost type are narrowed to a byte and must fit into one.
    for (const auto& offer : config::MallShop::configs())
        mall.byData.push_back({{offer.id, offer.price},
                               offer.itemId,
                               static_cast<uint8_t>(offer.labelId),
                               static_cast<uint8_t>(offer.costType)});
    Receive(mall);
    Click(WaitFor("ShopView/聚气丹"));
}

GALLERY(BuyConfirmView) {
    BuyConfirmView::Open(1, 10009, Constants::ECCT_BaiBaoYuanBao, 30, 1, 5, true, {});
    Click("BuyConfirmView/more");
}

GALLERY_WITH(TradeTest, TreasureShopView) {
    OpenView("TreasureShopView", "1");
    // The sixth number of a row counts up from 0 in the order of the rows; a new row in the middle
    // has to renumber those after it.
    Receive(shop::S2C_OpenTreasureShop{DateIn(3661),
                                       {{kPill, 15, 1, -1, -1, 0, kStones},
                                        {kQiPill, 90, 1, 5, 30, 1, kStones},
                                        {kOil, 20, 1, 2, 6, 2, kJade},
                                        {kFang, 8, 1, -1, 200, 3, kStones},
                                        {kFrostSword, 1800, 1, 1, 3, 4, kStones}}});
}

GALLERY_WITH(TradeTest, PurchaseView) {
    OpenView("PurchaseView", "1");
    Receive(shop::S2C_OpenTreasureShopSell{DateIn(3661),
                                           {{kFang, 6, 1, 50, 200, 0, kStones},
                                            {10201, 22, 1, 3, 10, 1, kJade},
                                            {kFrostSword, 900, 1, 2, 4, 2, kStones}}});
    Picture("list");
    // The rows share the label 出售, so the item's name decides which button is meant. 狼牙 leads to
    // SellConfirmView, while 青霜剑 below leads to PurchaseSelectView.
    Click(ButtonBeside(*this, "PurchaseView", "狼牙", "出售"));
    Picture("stack");
    Click("SellConfirmView/取消");
    Click(ButtonBeside(*this, "PurchaseView", "青霜剑", "出售"));
    FinishLoading();
    Click("PurchaseSelectView/0");
}

GALLERY_WITH(TradeTest, StallPutawayView) {
    OpenView("BagView");
    OpenView("StallPutawayView");
    PutOnStall(kFang);
    PutOnStall(kFrostSword);
    Picture("items");
    // A double click depends on where the item is. The pill is not on the stall yet and opens the
    // listing box; the fang was put there above, so the same gesture opens the delisting box.
    DoubleClickItem(*this, kPill);
    Picture("listing");
    Click("StallItemListingView/取消");
    DoubleClickItem(*this, kFang);
    Picture("delisting");
    Click("StallItemDelistingView/取消");
    // Pets arrive only after the item pictures are done. They then go through the same
    // StallItemListingView as items, this time confirmed instead of cancelled.
    Receive(pet::NET_SIS_add_pet{PetOf(41, kWolfCub)});
    Receive(pet::NET_SIS_add_pet{PetOf(42, kFox)});
    Click("StallPutawayView/灵兽");
    Click(ButtonBeside(*this, "StallPutawayView", "赤焰狐", "上架"));
    Picture("listing-pet");
    Click("StallItemListingView/上架");
    Picture("pets");
    Click("开始摆摊");
    FinishLoading();
}

GALLERY_WITH(TradeTest, StallView) {
    SpawnRole(kSeller, kStart + Vec3(3, 0, -2));
    Receive(NET_SIS_role_get_some_name{{{kSeller, "何三娘"}}});
    // The seller must be spawned before the messages about name, stalling and title, which refer
    // to that role by id.
    SetStalling(kSeller, true);
    Receive(NET_SIS_stall_get_title{kSeller, "三娘的山货"});
    FinishLoading();
    Picture("sign");
    // The fox is offered under number 42, the same number as the pet in the list received below,
    // which ties the offer to the pet's data. Its place, 101, is kept apart from the item places 1
    // and 2.
    ShowStallOf(
        kSeller,
        {{1, kFang, 901, 40, 8, kStones}, {2, kFrostSword, 902, 1, 260, kJade}, {101, kFox, 42, 1, 1500, kStones}},
        DateIn(-7200));
    Picture("other");
    Receive(NET_G2C_NEW_STALL_PET_LIST{kSeller, {PetOf(42, kFox)}});
    Click("StallView/灵兽");
    Picture("pets");
    Click("StallView/物品");

    SetStalling(kPlayerId, true);
    // Now the player's own stall is filled, with an eight-digit price that tests how much room the
    // row leaves for it.
    Receive(StallUpdate{1, 0, kPlayerId, 0, {{1, kPill, SerialOf(kPill), 12, 99999999, kStones}}});
    OpenView("BagView");
    OpenView("StallView", std::to_string(kPlayerId));
}

GALLERY_WITH(TradeTest, TradingView) {
    OpenView("BagView");
    OpenView("TradingView");
    // Prices range from 1 to 999999, and the oil is listed under kPlayerId, so the player's own
    // offer appears among those of others.
    Receive(trading::NET_G2C_Load_Trading_Buy_Item{
        0,
        1,
        "#all",
        {ListingOf(kFang, 40, 1), ListingOf(kPill, 30, 3, 1, 11.5), ListingOf(kOil, 2, 28, 1, 3, kPlayerId),
         ListingOf(kCrown, 1, 40), ListingOf(kFrostSword, 1, 999999)}});
    Picture("browse");
    Click("寄售");
    Receive(trading::NET_G2C_Load_Trading_Role_Up{
        {ListingOf(kOil, 2, 28), ListingOf(kHide, 5, 3, 2), ListingOf(kCrown, 1, 40, 3)}});
    Picture("empty");
    // The "empty" picture is taken before an item is picked; this double click then picks the
    // fang.
    DoubleClickItem(*this, kFang);
}

}  // namespace
}  // namespace tyrsk
