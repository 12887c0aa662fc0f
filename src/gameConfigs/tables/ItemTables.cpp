#include "gameConfigs/DefineTable.h"
#include "gameConfigs/tables/AutoUseItem.h"
#include "gameConfigs/tables/CultivateAttribute.h"
#include "gameConfigs/tables/EquipBestValue.h"
#include "gameConfigs/tables/EquipSet.h"
#include "gameConfigs/tables/HotTables.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/MallShop.h"
#include "gameConfigs/tables/Recharge.h"
#include "gameConfigs/tables/WeaponUpgrade.h"

DEFINE_TABLE(AutoUseItem);
DEFINE_TABLE(CultivateAttribute);
DEFINE_TABLE(EquipBestValue);
DEFINE_TABLE(EquipSet);
DEFINE_TABLE(HotAuxiliaryPro);
DEFINE_TABLE(HotExplodeDec);
DEFINE_TABLE(HotMallShop);
DEFINE_TABLE(ItemTmpl);
DEFINE_TABLE(MallShop);
DEFINE_TABLE(Recharge);
DEFINE_TABLE(WeaponUpgrade);
