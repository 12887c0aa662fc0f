/*
 * Stages the quest panel, the conversation with an NPC, the quest details and the recharge view.
 * Quest state comes in as server messages through Receive, before the panel or detail view is
 * looked at.
 */
#include "gallery/Gallery.h"
#include "gameProtocal/tyrsk/quest/Quest.h"
#include "support/game/WorldTest.h"

namespace {

using namespace tyrsk;
using namespace tyrsk::quest;

GALLERY_WITH(support::WorldTest, QuestPanel) {
    Receive(NET_SIS_get_role_init_state_complete_quest{{1, 2}});
    Receive(NET_SIS_get_role_init_state_incomplete_quest{{{3, {2}}}});
    SpawnMonster(kElder, kStart + Vec3(1, 0, 0));
    Advance(0.5f);
    Picture("open");
    Click("questPanel/heading");
    Advance(0.5f);
}

GALLERY_WITH(support::WorldTest, NpcDialogView) {
    OpenView("NpcDialogView", std::pair(0, kElder));
    Picture("greeting");
    Click("请教修行之道");
    Step();
}

GALLERY_WITH(support::WorldTest, NpcQuestDetailView) {
    Receive(NET_SIS_get_role_init_state_complete_quest{{1, 2, 3}});
    // Quests 1 to 3 are already complete when quest 4 is opened.
    OpenView("NpcQuestDetailView", "4");
}

GALLERY(RechargeView) {
    OpenView("RechargeView");
}

}  // namespace
