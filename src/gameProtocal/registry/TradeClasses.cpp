/*
 * Registers the types for stalls, the mall, trading and the treasure shop. Each line makes its
 * type encodable and defines one start-up constant that leads to an entry in the TypeCodeTable.
 * Deleting a line takes away both effects; replacing it with REFLECT keeps the encoding and drops
 * the entry.
 */
#include "gameProtocal/registry/ClassListEntry.h"
#include "gameProtocal/tyrsk/Mall.h"
#include "gameProtocal/tyrsk/Stall.h"
#include "gameProtocal/tyrsk/shop/TreasureShop.h"
#include "gameProtocal/tyrsk/trading/Trading.h"

REGISTER_CLASS(tyrsk::tagNewStallData);
REGISTER_CLASS(tyrsk::NET_C2G_REQUEST_NEW_STALL_START);
REGISTER_CLASS(tyrsk::NET_G2C_REQUEST_NEW_STALL_START_RESULT);
REGISTER_CLASS(tyrsk::NET_C2G_REQUEST_NEW_STALL_UP);
REGISTER_CLASS(tyrsk::NET_G2C_REQUEST_NEW_STALL_UP_RESULT);
REGISTER_CLASS(tyrsk::NET_C2G_REQUEST_NEW_STALL_DOWN);
REGISTER_CLASS(tyrsk::NET_G2C_REQUEST_NEW_STALL_DOWN_RESULT);
REGISTER_CLASS(tyrsk::NET_C2G_REQUEST_NEW_STALL_END);
REGISTER_CLASS(tyrsk::NET_G2C_REQUEST_NEW_STALL_END_RESULT);
// Unlike START, UP, DOWN, END and BUY, this request has no type with the same stem and the ending
// _RESULT.
REGISTER_CLASS(tyrsk::NET_C2G_REQUEST_NEW_STALL_LOOK_OTHER);
REGISTER_CLASS(tyrsk::NET_C2G_REQUEST_NEW_STALL_BUY);
REGISTER_CLASS(tyrsk::NET_G2C_REQUEST_NEW_STALL_BUY_RESULT);
REGISTER_CLASS(tyrsk::NET_G2C_NEW_STALL_UPDATE_ITEM);
REGISTER_CLASS(tyrsk::NET_G2C_NEW_STALL_PET_LIST);
REGISTER_CLASS(tyrsk::NET_SIC_stall_get_title);
REGISTER_CLASS(tyrsk::NET_SIS_stall_get_title);

// Both records have a line, because an entry for one type never covers another, however closely
// the two are related.
REGISTER_CLASS(tyrsk::tagMallItemProtoBase);
REGISTER_CLASS(tyrsk::tagMallItemProto);
REGISTER_CLASS(tyrsk::NET_SIC_mall_get);
REGISTER_CLASS(tyrsk::NET_SIS_mall_item);
REGISTER_CLASS(tyrsk::NET_SIC_mall_buy_item);
REGISTER_CLASS(tyrsk::NET_SIS_mall_buy_item);
REGISTER_CLASS(tyrsk::sMallLimitRoleBuyInfoSync);
REGISTER_CLASS(tyrsk::NET_SIS_sync_mall_limit_buy_info);

REGISTER_CLASS(tyrsk::trading::tagTradingItemDataMsg);
REGISTER_CLASS(tyrsk::trading::tagTradingGetItemDataMsg);
REGISTER_CLASS(tyrsk::trading::NET_C2G_Load_Trading_Buy_Item);
// The words Trading and Load stand in a different order here than in the names around it. C++
// compares the whole identifier, so a name assembled by analogy with its neighbours may not exist.
REGISTER_CLASS(tyrsk::trading::NET_C2G_Trading_Load_Search_Item);
REGISTER_CLASS(tyrsk::trading::NET_G2C_Load_Trading_Buy_Item);
REGISTER_CLASS(tyrsk::trading::NET_C2G_Load_Trading_Onter_Buy_Item);
REGISTER_CLASS(tyrsk::trading::NET_G2C_Load_Trading_Onter_Buy_Item);
REGISTER_CLASS(tyrsk::trading::NET_C2G_Trading_BuyItem);
REGISTER_CLASS(tyrsk::trading::NET_G2C_Trading_BuyItem);
REGISTER_CLASS(tyrsk::trading::NET_C2G_Load_Trading_Role_Up);
REGISTER_CLASS(tyrsk::trading::NET_G2C_Load_Trading_Role_Up);
REGISTER_CLASS(tyrsk::trading::NET_C2G_Trading_Up);
REGISTER_CLASS(tyrsk::trading::NET_G2C_Trading_Up);
REGISTER_CLASS(tyrsk::trading::NET_C2G_Delete_Trading_Role_Down);
REGISTER_CLASS(tyrsk::trading::NET_G2C_Delete_Trading_Role_Down);
REGISTER_CLASS(tyrsk::trading::NET_C2G_Load_Trading_Role_Get_Item);
REGISTER_CLASS(tyrsk::trading::NET_G2C_Load_Trading_Role_Get_Item);
REGISTER_CLASS(tyrsk::trading::NET_C2G_Trading_One_Get_Item);
REGISTER_CLASS(tyrsk::trading::NET_G2C_Trading_One_Get_Item);
REGISTER_CLASS(tyrsk::trading::NET_C2G_Trading_All_Get_Item);
REGISTER_CLASS(tyrsk::trading::NET_G2C_Trading_All_Get_Item);
// The lower-case t in trading is significant, since identifiers are case-sensitive.
REGISTER_CLASS(tyrsk::trading::NET_G2C_trading_Server_state);

// In this group each C2S_ type has an S2C_ type of the same name, so a new action that keeps to
// the pattern adds two lines.
REGISTER_CLASS(tyrsk::shop::GemShopItemSync);
REGISTER_CLASS(tyrsk::shop::C2S_OpenTreasureShop);
REGISTER_CLASS(tyrsk::shop::S2C_OpenTreasureShop);
REGISTER_CLASS(tyrsk::shop::C2S_BuyTreasureShop);
REGISTER_CLASS(tyrsk::shop::S2C_BuyTreasureShop);
REGISTER_CLASS(tyrsk::shop::C2S_OpenTreasureShopSell);
REGISTER_CLASS(tyrsk::shop::S2C_OpenTreasureShopSell);
REGISTER_CLASS(tyrsk::shop::C2S_SellTreasureShop);
REGISTER_CLASS(tyrsk::shop::S2C_SellTreasureShop);
