#include "gameConfigs/DefineTable.h"
#include "gameConfigs/tables/BallisticTmpl.h"
#include "gameConfigs/tables/BloodTmpl.h"
#include "gameConfigs/tables/BuffTmpl.h"
#include "gameConfigs/tables/FabaoTmpl.h"
#include "gameConfigs/tables/SkillShow.h"
#include "gameConfigs/tables/SkillTmpl.h"

DEFINE_TABLE(BallisticTmpl);
DEFINE_TABLE(BloodTmpl);
DEFINE_TABLE(BuffTmpl);
DEFINE_TABLE(FabaoTmpl);
DEFINE_TABLE(SkillShow);
DEFINE_TABLE(SkillTmpl);
