/*
 * Remembers the NPC near the player for a HUD button: ShowNpc updates the name and visibility, and
 * OpenNpcView starts the talk with that NPC.
 */
#include "gameCore/quests/npc/NearNpcShow.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/quests/npc/NpcDialogView.h"

namespace tyrsk {

COMPONENT(NearNpcShow, Component) {
    FIELD(npcName, areaRange);
    HANDLER(OpenNpcView);
}

void NearNpcShow::ShowNpc(const config::MonsterTmpl* tmpl) {
    // Repeated calls for the same NPC cost nothing.
    if (tmpl == monsterTmpl) return;
    monsterTmpl = tmpl;
    npcName->SetText(tmpl ? tmpl->name : "");
    SetActive(tmpl != nullptr);
}

void NearNpcShow::OpenNpcView() {
    if (monsterTmpl) NpcDialogView::TalkTo(0, *monsterTmpl);
}

}  // namespace tyrsk
