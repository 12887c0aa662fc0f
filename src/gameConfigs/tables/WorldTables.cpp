#include "gameConfigs/DefineTable.h"
#include "gameConfigs/tables/HotTables.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/NpcFunction.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameConfigs/tables/Template.h"
#include "gameConfigs/tables/TravelEvent.h"
#include "gameConfigs/tables/WorldLevel.h"

DEFINE_TABLE(HotTransfer);
DEFINE_TABLE(MonsterTmpl);
DEFINE_TABLE(NpcFunction);
DEFINE_TABLE(SceneTmpl);
DEFINE_TABLE(Template);
DEFINE_TABLE(TravelEvent);
DEFINE_TABLE(WorldLevel);
