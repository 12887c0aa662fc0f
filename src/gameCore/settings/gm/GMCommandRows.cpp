// The three kinds of row in the GM panel's lists.
#include <algorithm>
#include <array>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/render/Collider.h"
#include "engine/render/Physics.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Box.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/settings/gm/GMCommand.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/MenuPopup.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/LayerHelper.h"

namespace tyrsk {
namespace {

// The size of the buffer for one physics query. Units that do not fit are not considered.
constexpr size_t kMaxNearUnits = 256;
/// The counts in the item menu. The menu's last entry, a full stack, follows them.
constexpr std::array kItemCounts = {1, 10, 100};

// Looks for a monster of the given template around the player, within the auto-lock radius. It
// returns the first match in the order of the query, which need not be the nearest, or null if
// there is no player or no match.
const CEntity* FindNearMonster(int32_t tmplId) {
    const CPlayerEntity* player = GameScene::CurrentPlayer();
    if (!player) return nullptr;
    std::array<Collider*, kMaxNearUnits> bodies;
    const size_t count = Physics::OverlapSphere(player->Position(), GAMECFG::Instance().autoLockTargetArea,
                                                LayerHelper::unitLayerMask, bodies);
    // The query fills just the first `count` places, and the rest of the array is uninitialized.
    for (const Collider* body : std::span(bodies).first(count)) {
        // The collider may sit on a child node, so the unit is looked up through the parents.
        const CEntity* unit = body->GetNode()->FindInParents<CEntity>();
        if (unit && unit->monsterTmpl && unit->monsterTmpl->id == tmplId) return unit;
    }
    return nullptr;
}

// Choices 0, 1 and 2 give 1, 10 and 100 pieces, and choice 3 gives a full stack. The stack size
// comes from the item table, so nothing is sent for an item without a record.
void GiveItem(GMCommand& panel, int32_t id, int choice) {
    if (choice < std::ssize(kItemCounts)) {
        panel.CombineItemCMD(id, kItemCounts[choice]);
    } else if (const auto* item = config::ItemTmpl::Find(id)) {
        panel.CombineItemCMD(id, item->stack_number);
    }
}

// The two commands take different ids. Summoning uses the template's id, but killing needs the uid
// of a living unit, so one has to be found nearby first.
void SummonOrKill(GMCommand& panel, int32_t id, int choice) {
    if (choice == 0) {
        panel.CombineMonsterCMD("monster", id);
    } else if (const CEntity* monster = FindNearMonster(id)) {
        panel.CombineMonsterCMD("killmonster", monster->uid);
    } else {
        Logger::Debug("没有找到怪物");
    }
}

/// The icon type, the menu and the action for the cells of one tab.
struct CellKind {
    std::string_view iconType;
    std::vector<std::string> menu;
    // A plain function pointer, so the actions cannot capture anything and get the panel and the
    // id as arguments.
    void (*choose)(GMCommand& panel, int32_t id, int choice);
};

// The order of each menu must match what its action does with `choice`. Adding a count to
// kItemCounts, for example, also needs a new text before the last one in the item menu.
CellKind KindOf(GMCommandType type) {
    switch (type) {
        case GMCommandType::Monster: return {"head", {"召唤", "杀死"}, SummonOrKill};
        case GMCommandType::Buff:
            return {"buff", {"添加Buff"}, [](GMCommand& panel, int32_t id, int) { panel.CombineBuffCMD(id); }};
        case GMCommandType::Skill:
            return {"skill", {"添加Skill"}, [](GMCommand& panel, int32_t id, int) { panel.CombineSkillCMD(id); }};
        default: return {"item", {"1个", "10个", "100个", "最大堆叠"}, GiveItem};
    }
}

}  // namespace

/// The cell of an item, a monster, a buff or a skill, with a menu of actions.
class GMCommandItem : public ScrollItemsViewItem {
    DECLARED(GMCommandItem);

    void OnItemSourceChanged() override {
        const GMCommandEntry& entry = *Item<GMCommandEntry>();
        // An icon number is looked up together with the kind's icon type, so the tab has to be
        // known here too.
        itemIcon->SetIcon(KindOf(entry.type).iconType, entry.icon);
        itemName->SetText(entry.caption);
        itemId->SetText(std::to_string(entry.id));
    }

    void OnClicked() {
        Select();
        const CellKind kind = KindOf(Item<GMCommandEntry>()->type);
        GMCommand* panel = Enclosing<GMCommand>();
        // Captures the panel and the action but not the cell. The id travels as the menu's
        // parameter, so the choice applies to the entry that was clicked even if the cell shows
        // another one by then.
        const auto chosen = [panel, choose = kind.choose](int choice, const std::string&, const Any& id) {
            choose(*panel, id.As<int32_t>(), choice);
        };
        GameUI::Instance()->menuPopup->Show(kind.menu, {panel, chosen}, Item<GMCommandEntry>()->id, Box::Of(GetNode()));
    }

    Ref<IconImage> itemIcon;
    Ref<Label> itemName, itemId;
};

COMPONENT(GMCommandItem, ScrollItemsViewItem) {
    FIELD(itemIcon, itemName, itemId);
    HANDLER(OnClicked);
}

/// The row of an attribute with an input for its value, or of a map with an input for the position.
class GMCommandStateItem : public ScrollItemsViewItem {
    DECLARED(GMCommandStateItem);

    // The list that State and Teleport share uses this row, so an entry that is not a state is
    // treated as a map.
    bool IsState() const { return Item<GMCommandEntry>()->type == GMCommandType::State; }

    void OnItemSourceChanged() override {
        stateName->SetText(Item<GMCommandEntry>()->caption);
        // Clears what was typed for the previous entry, so that it cannot be sent with the new
        // one.
        inputField->SetText("");
        inputField->hint->SetText(IsState() ? "请输入状态数值" : "请输入坐标用 空格分隔 x z");
        operateName->SetText(IsState() ? "设置" : "传送");
    }

    void OnSetUpClicked() {
        const int32_t id = Item<GMCommandEntry>()->id;
        const std::string& text = inputField->Text();
        if (IsState()) {
            Enclosing<GMCommand>()->CombineStateCMD(id, text);
        } else if (text.empty() || std::ranges::count(text, ' ') == 1) {
            Enclosing<GMCommand>()->CombineTelportCMD(id, text);
        }
    }

    Ref<Label> stateName, operateName;
    Ref<InputField> inputField;
};

COMPONENT(GMCommandStateItem, ScrollItemsViewItem) {
    FIELD(stateName, operateName, inputField);
    HANDLER(OnSetUpClicked);
}

/// The row of a command. The player copies it into the panel's input and completes it there.
class GMCommandSample : public ScrollItemsViewItem {
    DECLARED(GMCommandSample);

    void OnItemSourceChanged() override {
        stateName->SetText(Item<GMCommandEntry>()->ItemName);
        descName->SetText(Item<GMCommandEntry>()->caption);
    }

    void OnCopyClicked() {
        // Nothing is sent yet. For "addskill" the field becomes "/gm addskill", and the prefix
        // switches the panel's search button to running the line once the player has added the
        // parameters.
        Enclosing<GMCommand>()->SetSearchContent(Format("/gm {0}", Item<GMCommandEntry>()->ItemName));
    }

    Ref<Label> stateName, descName;
};

COMPONENT(GMCommandSample, ScrollItemsViewItem) {
    FIELD(stateName, descName);
    HANDLER(OnCopyClicked);
}

}  // namespace tyrsk
