/*
 * Turns a row of the NPC menu into a label and an action. Quests and table functions share one
 * list, because QuestEntry wraps a quest's id in an NpcFunction. OnClicked chooses by
 * functionListType and leaves most of the work to the helpers, which parse the text parameters and
 * mostly do nothing if these are malformed. The page functions act on the open NpcDialogView,
 * while the others open windows, send requests or call other modules.
 */
#include "gameCore/quests/npc/NpcFunctionItem.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/CTools.h"
#include "gameBase/HotFix.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/quests/QuestParameter.h"
#include "gameCore/quests/npc/NpcDialogView.h"
#include "gameCore/quests/npc/NpcQuestDetailView.h"
#include "gameCore/trade/PayInvoker.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/AskToConfirm.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/marry/Marriage.h"

namespace tyrsk {
namespace {

using config::NpcFunction;

/// Values of NpcFunction::functionListType
enum FunctionType : int32_t {
    kOpenView = 1,
    kTeleport = 2,
    kRepair = 3,
    kUpgradeEquip = 4,
    kSubPage = 5,
    kFirstPage = 6,
    kHotFixMethod = 8,
    kMarriage = 9,
    kRecharge = 10,
    kCrossServer = 11,
    // Marks the entries made by QuestEntry, whose parameter is a quest's id.
    kQuest = 100,
};

void Teleport(int32_t npcUid, const NpcFunction& function) {
    const auto posthouse = TryParseInt(function.parameter);
    CPlayerEntity* player = GameScene::CurrentPlayer();
    // Without a number or a player, the click has no effect.
    if (posthouse && player) player->TryRequestPosthouseTeleport(npcUid, *posthouse);
}

void Repair(const NpcFunction& function) {
    // The first parameter is the kind of repair and the second the position. Each has its own
    // message, so a wrong row in the table shows which of the two is at fault.
    const auto type = TryParseInt(function.parameter);
    if (!type) return MessageBox::Show("修理类型参数错误!");
    const auto position = TryParseInt(function.parameter2);
    if (!position) return MessageBox::Show("修理部位参数错误!");
    NpcFunctionItem::ConfirmRepair(*type, *position);
}

void ShowSubPage(const NpcFunction& function) {
    auto* dialog = GameUI::Opened<NpcDialogView>();
    if (!dialog || function.parameter.empty()) return;
    // The first parameter lists the function ids, and the second is the text of the page. If the
    // list cannot be parsed, the text still appears, but without a menu.
    dialog->Show(function.parameter2, CTools::TryParseIntArray(function.parameter).value_or(std::vector<int32_t>()));
}

void ProposeOrDivorce(const NpcFunction& function) {
    const auto divorce = TryParseInt(function.parameter);
    if (!divorce) return;
    // 0 proposes, and any other number asks for a divorce. A divorce needs a spouse, and its
    // request is sent only from the callback of the question.
    if (*divorce == 0) {
        NetManager::Send(marry::NET_SIC_male_propose{});
    } else if (Cache<RoleRegion>().SpouseId() == 0) {
        Tip::Show(StringConfig::GetValue("E_Marry_5"));
    } else {
        AskToConfirm(StringConfig::GetValue("E_Marry_4"), nullptr,
                     [] { NetManager::Send(marry::NET_SIC_role_divorce{}); });
    }
}

void OpenQuest(const NpcFunction& function) {
    const config::QuestTmpl* quest = FindQuestByText(function.parameter);
    if (!quest) return;
    // Without a view of its own, the quest shows its details in any state. With one, the view
    // opens only while the quest is in progress or ready to finish, and gets the id after a colon:
    // openUi "Trial" and id 12 give "Trial:12". In other states the click does nothing.
    if (quest->openUi.empty()) return NpcQuestDetailView::Show(*quest);
    const uint8_t state = Cache<QuestRegion>().GetQuestState(*quest);
    if (state == Constants::kQuestState_progressing || state == Constants::kQuestState_canFinish) {
        GameUI::Open(Format("{0}:{1}", quest->openUi, quest->id));
    }
}

}  // namespace

COMPONENT(NpcFunctionItem, ScrollItemsViewItem) {
    FIELD(functionDesc);
    HANDLER(OnClicked);
}

NpcFunction NpcFunctionItem::QuestEntry(int32_t questId) {
    NpcFunction entry;
    entry.functionListType = kQuest;
    // Kept as text, because OpenQuest and OnItemSourceChanged both look the quest up by its
    // parameter.
    entry.parameter = std::to_string(questId);
    return entry;
}

void NpcFunctionItem::OnItemSourceChanged() {
    const NpcFunction& data = *Item<NpcFunction>();
    const config::QuestTmpl* quest = data.functionListType == kQuest ? FindQuestByText(data.parameter) : nullptr;
    // Quests show their title. Table functions, and quests that are not found, show describe.
    functionDesc->SetText(quest ? quest->questTitle : data.describe);
}

void NpcFunctionItem::OnClicked() {
    // A copy, because a function may change the page, which replaces the row's item.
    const NpcFunction data = *Item<NpcFunction>();
    // Only the teleport uses uid, which the dialogue sets when it binds the row. A type that is
    // not in the enum, such as 7, does nothing.
    switch (data.functionListType) {
        case kOpenView: return GameUI::Open(data.parameter);
        case kTeleport: return Teleport(uid, data);
        case kRepair: return Repair(data);
        case kSubPage: return ShowSubPage(data);
        case kMarriage: return ProposeOrDivorce(data);
        case kRecharge: return PayInvoker::Pay(data.parameter);
        case kQuest: return OpenQuest(data);
        case kFirstPage:
            if (auto* dialog = GameUI::Opened<NpcDialogView>()) dialog->ReturnNpcFirstPage();
            return;
        case kUpgradeEquip: HotFix::CallType("DravoHotFix.equip.EquipLevelUpView", "TakeUpgradeEquip"); return;
        case kHotFixMethod: HotFix::Call(data.parameter, data.parameter2); return;
        case kCrossServer:
            if (GameScene* scene = GameScene::Current()) scene->SendGotoCrossServMap(data.parameter, data.parameter2);
            return;
        default: return;
    }
}

void NpcFunctionItem::ConfirmRepair(int32_t repairType, int32_t repairPos) {
    const int64_t cost = Cache<ItemRegion>().CalculateRepairNeedMoney(repairType, repairPos);
    // Without a positive cost there is nothing to ask, so a message takes the place of the
    // question.
    if (cost <= 0) return MessageBox::Show(StringConfig::GetValue("E_Client_412"));
    // Both answers only close the box, because the client sends no repair request.
    AskToConfirm(StringConfig::GetFormatValue("E_Client_411", cost), nullptr, [] {});
}

}  // namespace tyrsk
