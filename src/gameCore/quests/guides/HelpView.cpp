/*
 * Lets the player browse help entries by topic, with links in the text and icons below it. A
 * change of topic rebuilds helpList and the entry tabs, and a change of entry picks the row for
 * data, from which the text and the grid are filled. The grid's binding then hands each id to a
 * HelpIconNode. Links are handled apart from this, by HelpDescItem on the label's own node.
 */
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/TabView.h"
#include "gameConfigs/tables/HelpTmpl.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {

/// One icon in the grid below an entry's text.
class HelpIconNode : public Component {
public:
    void SetData(int32_t type, int32_t id) {
        constexpr int32_t kItem = 1;
        // Stays null for another type or an unknown id. The cell then has no name and shows the
        // default icon, and a click on it opens nothing.
        item = type == kItem ? config::ItemTmpl::Find(id) : nullptr;
        itemName->SetText(item ? item->name : "");
        iconImage->SetIcon("item", item ? item->icon : IconImage::kDefaultIcon);
    }

private:
    DECLARED(HelpIconNode);

    void OnClicked() {
        const Ref<GameUI> ui = GameUI::Instance();
        if (item && ui->itemPopupBox) ui->itemPopupBox->ShowItem(item, Box::Of(GetNode()));
    }

    Ref<IconImage> iconImage;
    Ref<Label> itemName;
    const config::ItemTmpl* item = nullptr;
};

COMPONENT(HelpIconNode, Component) {
    FIELD(iconImage, itemName);
    HANDLER(OnClicked);
}

/// Handles the links in an entry's text: "npc:" with a template id walks to the NPC, and "view:" with a name opens a
/// view.
class HelpDescItem : public Component, public ClickHandler {
    void OnPointerClick(const PointerEvent& event) override {
        constexpr std::string_view kNpc = "npc:", kView = "view:";
        constexpr float kStopDistance = 0.8f;
        // A click beside the links gives an empty string, which matches neither prefix and so does
        // nothing.
        const std::string link = GetNode()->Require<Label>()->LinkAt(event.position).value_or("");
        if (link.starts_with(kView)) return GameUI::Open(link.substr(kView.size()));
        if (!link.starts_with(kNpc)) return;
        // Spaces around the number are allowed: "npc: 12" gives 12. Text that is not a number ends
        // the click without a message.
        const auto npcId = TryParseInt(Trim(std::string_view(link).substr(kNpc.size())));
        CPlayerEntity* player = GameScene::CurrentPlayer();
        if (!npcId || !player) return;
        if (!player->Scene->FindNpcByNpcTmplId(*npcId)) return Tip::Show("此人不在当前地图。");
        // The help window would cover the walking player.
        if (player->TryStartFindMoveToNpc(*npcId, 0, kStopDistance, true))
            GetNode()->FindInParents<GameView>()->Close();
    }
};

COMPONENT(HelpDescItem, Component) {}

/// Shows the rows of HelpTmpl, with a tab for each topic and one for each entry of the selected topic.
class HelpView : public GameView {
    DECLARED(HelpView);

    void OnCreate() override {
        itemContent->itemBinding = {this, [this](Node* cell, int, const Any& id) { BindingItemInfo(cell, id); }};
    }

    void BindingItemInfo(Node* cell, const Any& id) const {
        // The grid's items are bare ids, and their type comes from the entry, so all icons of an
        // entry share one type. This needs data to be set before the grid gets its items.
        cell->Require<HelpIconNode>()->SetData(data->iconType, id.As<int32_t>());
    }

    void OnOpend() override {
        UpdateTitleInfo();
        UpdateContentInfo();
    }

    void OnSelectTabTypeChanged() {
        // The list has to be rebuilt before an entry is selected, because UpdateContentInfo uses
        // the selected index to read from it.
        UpdateTitleInfo();
        titleView->SetSelectedIndex(0);
    }

    void OnSelectTitleTypeChanged() {
        // Without this, the grid would keep the scroll position of the previous entry.
        itemContent->SetScrollPosition({0, 1});
        UpdateContentInfo();
    }

    void UpdateTitleInfo() {
        // Topics count from 1 and tabs from 0, so tab 2 shows topic 3. A negative index, meaning
        // no selection, counts as the first tab. The id of a row is its topic, and rows with the
        // same id are the entries of that topic.
        const int topic = std::max(tabView->SelectedIndex(), 0) + 1;
        helpList.clear();
        for (const config::HelpTmpl& row : config::HelpTmpl::configs()) {
            if (row.id == topic) helpList.push_back(&row);
        }
        // The layout has a fixed set of tabs. Those without an entry are hidden, and entries
        // beyond the last tab cannot be selected.
        for (int k = 0; k < titleView->TabCount(); ++k) {
            Node* tab = titleView->GetTabItem(k)->GetNode();
            tab->SetActive(k < std::ssize(helpList));
            if (tab->IsActive()) tab->FindInChildren<Label>()->SetText(helpList[k]->childName);
        }
    }

    void UpdateContentInfo() {
        const int entry = std::max(titleView->SelectedIndex(), 0);
        // For a topic without entries, the previous text and icons stay.
        if (entry >= std::ssize(helpList)) return;
        data = helpList[entry];
        descContent->SetText(data->describe);
        itemContent->SetItems(data->iconId);
    }

    Ref<TabView> tabView, titleView;
    Ref<CustomGridView> itemContent;
    Ref<Label> descContent;
    std::vector<const config::HelpTmpl*> helpList;
    const config::HelpTmpl* data = nullptr;
};

COMPONENT(HelpView, GameView) {
    FIELD(tabView, titleView, itemContent, descContent);
    HANDLER(OnSelectTabTypeChanged, OnSelectTitleTypeChanged);
}

}  // namespace tyrsk
