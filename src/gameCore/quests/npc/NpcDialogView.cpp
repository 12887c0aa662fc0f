/*
 * Runs the dialogue with an NPC, as a first page built from the NPC's template and sub-pages given
 * to Show. TalkTo opens the window or reuses the open one, and both ways lead to ResetData. There
 * Init gathers the quests, functions and texts into fields, and RefreshUI copies the fields to the
 * widgets. Quest events that concern this NPC rebuild the first page, so the menu keeps up with
 * the quests.
 */
#include "gameCore/quests/npc/NpcDialogView.h"

#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/quests/npc/NpcFunctionItem.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {
namespace {

constexpr char kViewName[] = "NpcDialogView";

// The required level itself is enough, and needProfessional 0 admits every profession.
bool IsForPlayer(const config::NpcFunction& function) {
    return function.needLv <= Cache<RoleRegion>().playerRoleLevel() &&
           (function.needProfessional == 0 || function.needProfessional == Cache<RoleRegion>().playerRoleProf());
}

}  // namespace

COMPONENT(NpcDialogView, GameView) {
    FIELD(title, dialogText, mFunctionsArea, mFunctions);
}

void NpcDialogView::TalkTo(int32_t uid, const config::MonsterTmpl& npc) {
    const auto ui = GameUI::Instance();
    if (!ui) return;
    if (!IsBlank(npc.clickOpenView)) return ui->OpenView(npc.clickOpenView);
    // An open dialogue switches to the new NPC in place instead of being opened again.
    if (auto* view = GameUI::Opened<NpcDialogView>()) return view->ResetData(uid, npc.id);
    ui->OpenView(kViewName, std::pair(uid, npc.id));
}

void NpcDialogView::OnCreate() {
    // Reads uid when a row is bound, not when the window is created. ResetData therefore sets uid
    // before it refreshes the list.
    mFunctions->itemBinding = {this,
                               [this](Node* row, int, const Any&) { row->Get<NpcFunctionItem>()->SetNpcId(uid); }};
    Cache<QuestRegion>().AddQuestListener(this);
    RefreshUI();
}

bool NpcDialogView::OnBeforeOpen(const Any& param) {
    const auto* npc = ParamAs<std::pair<int32_t, int32_t>>(param);
    if (npc) ResetData(npc->first, npc->second);
    return npc != nullptr;
}

void NpcDialogView::ResetData(int32_t unitId, int32_t npcTmplId) {
    uid = unitId;
    Init(npcTmplId);
    RefreshUI();
}

void NpcDialogView::Show(std::string text, std::span<const int32_t> ids) {
    // Leaves uid, npcId and the title alone, so that ReturnNpcFirstPage can rebuild the first page
    // from them.
    dialogContent = std::move(text);
    SetFunctionList(ids);
    RefreshUI();
}

void NpcDialogView::ReturnNpcFirstPage() {
    ResetData(uid, npcId);
}

void NpcDialogView::Init(int32_t npcTmplId) {
    npcId = npcTmplId;
    // Needs the new npcId, and has to come before SetFunctionList, which takes the quest entries
    // from npcQuests.
    npcQuests = FindNpcQuests();

    const auto* npc = config::MonsterTmpl::Find(npcId);
    // An unknown template gives an empty page, without a menu.
    SetFunctionList(npc ? npc->functionList : std::span<const int32_t>());
    titleContent = npc ? npc->name : "";
    dialogContent = npc ? npc->dialogue : "";
}

std::vector<int32_t> NpcDialogView::FindNpcQuests() const {
    std::vector<int32_t> quests;
    if (GAMECFG::Instance().enableQuest) Cache<QuestRegion>().GetNpcQuests(npcId, quests);
    return quests;
}

void NpcDialogView::SetFunctionList(std::span<const int32_t> ids) {
    funcs.clear();
    // An NPC without functions gets no menu, even if it has quests.
    if (ids.empty()) return;
    // Quests come before functions. With quest 12 and functions 3 and 4, where 4 needs level 50, a
    // player of level 30 sees quest 12 and function 3.
    for (const int32_t questId : npcQuests) funcs.push_back(NpcFunctionItem::QuestEntry(questId));
    for (const int32_t id : ids) {
        const auto* function = config::NpcFunction::Find(id);
        if (function && IsForPlayer(*function)) funcs.push_back(*function);
    }
}

void NpcDialogView::RefreshUI() {
    title->SetText(titleContent);
    dialogText->SetText(dialogContent);
    mFunctionsArea->SetActive(!funcs.empty());
    mFunctions->SetItems(funcs);
}

bool NpcDialogView::Gives(int32_t questId) const {
    const auto* quest = config::QuestTmpl::Find(questId);
    return quest && quest->receiveNpcId == npcId;
}

bool NpcDialogView::TakesBack(int32_t questId) const {
    const auto* quest = config::QuestTmpl::Find(questId);
    return quest && quest->CompleteNpcId == npcId;
}

void NpcDialogView::OnQuestCompleted(int16_t questId) {
    if (TakesBack(questId)) ReturnNpcFirstPage();
}

void NpcDialogView::OnQuestProgressChanged(int16_t questId) {
    if (TakesBack(questId)) ReturnNpcFirstPage();
}

void NpcDialogView::OnQuestAccept(int16_t questId) {
    // Gives has found the quest's row, so the lookup of autoStart below can rely on it.
    if (!Gives(questId)) return;
    ReturnNpcFirstPage();
    // A quest with autoStart makes the player walk away at once.
    if (config::QuestTmpl::Find(questId)->autoStart != 0) Close();
}

void NpcDialogView::OnQuestDeleted(int16_t questId) {
    // A deleted quest may have been listed at either NPC, the one who gives it or the one who
    // takes it back.
    if (Gives(questId) || TakesBack(questId)) ReturnNpcFirstPage();
}

void NpcDialogView::OnQuestPlayerRoleLevelChanged() {
    // Compares with the list from the last Init. If nothing changed, the player stays on the
    // current page, even a sub-page.
    if (FindNpcQuests() != npcQuests) ReturnNpcFirstPage();
}

}  // namespace tyrsk
