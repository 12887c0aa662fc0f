#include "gameCore/character/inspect/MonsterView.h"

#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/character/Calendar.h"
#include "gameCore/character/inspect/MonsterSkillBlock.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/PointerTips.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/player/hud/BuffListPanels.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {
namespace {

/// Monsters with a greater `type2` are resources, which grow until they are mature.
constexpr int32_t kLastStillType = 1000;

}  // namespace

COMPONENT(MonsterView, GameView) {
    FIELD(icon, textName, textDesc, growth, textTime, skillBlock, buffListPanel);
}

void MonsterView::Show(const config::MonsterTmpl& kind) {
    GameUI::Open("MonsterView", &kind);
}

void MonsterView::Show(const MonsterData& monster) {
    GameUI::Open("MonsterView", monster);
}

bool MonsterView::OnBeforeOpen(const Any& param) {
    const auto* kind = ItemAs<config::MonsterTmpl>(param);
    const auto* monster = kind ? nullptr : ParamAs<MonsterData>(param);
    const auto newData = monster ? *monster : MonsterData{.monsterTmpl = kind};
    if (newData.monsterTmpl) data = newData;
    return newData.monsterTmpl != nullptr;
}

void MonsterView::OnOpend() {
    const config::MonsterTmpl& tmpl = *data.monsterTmpl;
    icon->SetIconId(tmpl.icon);
    textName->SetText(tmpl.name);
    textDesc->SetText(tmpl.dialogue);
    skillBlock->Refresh(tmpl.NormalSkillID, false);
    RefreshBuffs();

    refreshTime = tmpl.type2 > kLastStillType && data.dwEvolveTime != 0;
    growth->SetActive(refreshTime);
    if (refreshTime) RefreshGrowth();
}

void MonsterView::OnClosed() {
    HideTooltip();
}

void MonsterView::OnUpdate() {
    RefreshBuffs();
    if (refreshTime) RefreshGrowth();
}

void MonsterView::RefreshBuffs() {
    const CEntity* unit = GameScene::FindUnit(data.dwID);
    buffListPanel->SetBuffList(unit ? unit->GetBuff() : BuffList());
}

void MonsterView::RefreshGrowth() {
    const double sinceStart = -ServerTime::Instance().TimeLeft(data.dwEvolveTime).TotalSeconds();
    const int32_t seconds = ToInt(data.monsterTmpl->evolveTime - sinceStart);
    refreshTime = seconds >= 0;
    textTime->SetText(refreshTime ? DaysAndClockText(seconds) : "已长成");
}

}  // namespace tyrsk
