#include "gameConfigs/DefineTable.h"
#include "gameConfigs/tables/Attribute.h"
#include "gameConfigs/tables/BreakthroughTmpl.h"
#include "gameConfigs/tables/CharacterTmpl.h"
#include "gameConfigs/tables/FamilyStart.h"
#include "gameConfigs/tables/HeaderImage.h"
#include "gameConfigs/tables/HeroLv.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/NameLists.h"
#include "gameConfigs/tables/RoleAttChange.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameConfigs/tables/RoleSpiritRoot.h"
#include "gameConfigs/tables/RoleTalent.h"
#include "gameConfigs/tables/RoleTitle.h"
#include "gameConfigs/tables/TalentSwitching.h"

DEFINE_TABLE(Attribute);
DEFINE_TABLE(BreakthroughTmpl);
DEFINE_TABLE(CharacterTmpl);
DEFINE_TABLE(FamilyStart);
DEFINE_TABLE(FemaleName);
DEFINE_TABLE(HeaderImage);
DEFINE_TABLE(HeroLv);
DEFINE_TABLE(HeroQualification);
DEFINE_TABLE(MaleName);
DEFINE_TABLE(NameBan);
DEFINE_TABLE(RoleAttChange);
DEFINE_TABLE(RoleLevelUp);
DEFINE_TABLE(RoleSpiritRoot);
DEFINE_TABLE(RoleTalent);
DEFINE_TABLE(RoleTitle);
DEFINE_TABLE(SecondName);
DEFINE_TABLE(SurName);
DEFINE_TABLE(TalentSwitching);
