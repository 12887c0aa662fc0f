#include "gameConfigs/DefineTable.h"
#include "gameConfigs/tables/HelpTmpl.h"
#include "gameConfigs/tables/HotTables.h"
#include "gameConfigs/tables/MonthReward.h"
#include "gameConfigs/tables/PlayerGuide.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameConfigs/tables/TutorialTmpl.h"
#include "gameConfigs/tables/WantedQuestTmpl.h"

DEFINE_TABLE(HelpTmpl);
DEFINE_TABLE(HotMohunta);
DEFINE_TABLE(HotQuestView);
DEFINE_TABLE(MonthReward);
DEFINE_TABLE(PlayerGuide);
DEFINE_TABLE(QuestTmpl);
DEFINE_TABLE(TutorialTmpl);
DEFINE_TABLE(WantedQuestTmpl);
