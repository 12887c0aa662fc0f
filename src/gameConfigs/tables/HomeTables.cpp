#include "gameConfigs/DefineTable.h"
#include "gameConfigs/tables/BuildingInfo.h"
#include "gameConfigs/tables/ExploreInstance.h"
#include "gameConfigs/tables/Forging.h"
#include "gameConfigs/tables/GuildTmpl.h"
#include "gameConfigs/tables/HeroExtract.h"
#include "gameConfigs/tables/LifeProfessionInfo.h"
#include "gameConfigs/tables/guildstorehouse.h"

DEFINE_TABLE(BuildingInfo);
DEFINE_TABLE(ExploreInstance);
DEFINE_TABLE(Forging);
DEFINE_TABLE(GuildTmpl);
DEFINE_TABLE(HeroExtract);
DEFINE_TABLE(LifeProfessionInfo);
DEFINE_TABLE(guildstorehouse);
