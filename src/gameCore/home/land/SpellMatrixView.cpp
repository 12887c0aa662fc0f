// The list of the player's formations.
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/data/regions/SpellMatrixRegion.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/dulm/Formations.h"

namespace tyrsk {

// A row of the list. The list can give the same row another formation, so OnItemSourceChanged
// fills every field again. The handlers for the mode and for dismantling only send requests and
// leave the local data alone.
class SpellMatrixItem : public ScrollItemsViewItem {
    DECLARED(SpellMatrixItem);

    // Valid only while the row has an item, because the pointer is dereferenced unchecked.
    const dulm::ZhenFaSync& Data() const { return *Item<dulm::ZhenFaSync>(); }

    void OnItemSourceChanged() override {
        const auto* tmpl = config::MonsterTmpl::Find(Data().dwTypeId);
        const auto* map = config::SceneTmpl::Find(Data().dwMapId);
        // The row shows another formation now, so a choice from the open list would change the wrong one.
        if (std::exchange(shownId, Data().nId) != Data().nId) pkMode->CloseList();
        textIndex->SetText(std::to_string(ItemIndex() + 1));
        textName->SetText(tmpl ? tmpl->name : "");
        textMapName->SetText(map ? map->name : "");
        textCoor->SetText(Format("{0},{1}", ToInt(Data().fPosX), ToInt(Data().fPosZ)));
        // Set silently, so that filling a row does not count as a choice by the player and send a
        // request.
        pkMode->SetValueSilently(Data().byPkState);
    }

    void OnValueChanged(int modeIdx) {
        NetManager::Send(dulm::C2S_ChangeZhenFaPkState{.nId = Data().nId, .byPkState = uint8_t(modeIdx)});
        pkMode->SetValueSilently(Data().byPkState);  // shows the old mode until the server confirms the new one
    }

    void OnNavigationClicked() {
        CPlayerEntity* player = GameScene::CurrentPlayer();
        if (!player) return;
        player->StartAutoNavigate(Data().dwMapId, {Data().fPosX, 0, Data().fPosZ});
        Enclosing<GameView>()->Close();  // the window would cover the walking player
    }

    // The row stays until RemoveSpellMatrix reports the removal and the list is built again.
    void OnDismantleClicked() { NetManager::Send(dulm::C2S_RemoveZhenFa{.nId = Data().nId}); }

    Ref<Label> textIndex, textName, textMapName, textCoor;
    Ref<Dropdown> pkMode;
    int32_t shownId = 0;
};

COMPONENT(SpellMatrixItem, ScrollItemsViewItem) {
    FIELD(textIndex, textName, textMapName, textCoor, pkMode);
    HANDLER(OnValueChanged, OnNavigationClicked, OnDismantleClicked);
}

/// The tabs filter the formations by level. Tab 0 shows all formations, and each other tab shows a band of ten levels.
class SpellMatrixTabCtr : public Component {
public:
    void SetSelect(int index) {
        // At most one mark is active. An index outside the list clears them all.
        for (int position = 0; const auto& mark : selectMarks) mark->SetActive(position++ == index);
    }

    Event<int> clickEvent;

private:
    DECLARED(SpellMatrixTabCtr);

    /// `index` is -1 for the first tab.
    void OnClickTab(int index) {
        // The shift turns -1 into tab 0, which shows everything, and 0 into tab 1, the first band
        // of levels.
        SetSelect(index + 1);
        clickEvent(index + 1);
    }

    std::vector<Ref<Node>> selectMarks;
};

COMPONENT(SpellMatrixTabCtr, Component) {
    FIELD(selectMarks, clickEvent);
    HANDLER(OnClickTab);
}

// The window with the tabs and the list. Opening, a tab click and each change reported by the
// region all lead to RefreshItemList, which builds the whole list again. lastIndex remembers the
// tab, so neither an update nor reopening the window loses the filter.
class SpellMatrixView : public GameView, public SpellMatrixRegion::SpellMatrixListener {
    DECLARED(SpellMatrixView);

    static constexpr float kLevelsPerBand = 10;

    void OnCreate() override {
        // Changes are not heard while the window is hidden, which is why OnOpend has to build the
        // list again.
        ListenOnlyWhileShown();
        Cache<SpellMatrixRegion>().AddSpellMatrixListener(this);
    }
    void OnOpend() override {
        // SetSelect only moves the mark and does not raise clickEvent, so the list needs its own
        // refresh.
        tabCtr->SetSelect(lastIndex);
        RefreshItemList(lastIndex);
    }

    void Init() override { RefreshItemList(lastIndex); }
    void UpdateOrAddspellMatrix(int32_t) override { RefreshItemList(lastIndex); }
    void RemoveSpellMatrix(int32_t) override { RefreshItemList(lastIndex); }

    // Stores the tab before the refresh, so later updates from the region use the same filter.
    void OnFilterChosen(int index) { RefreshItemList(lastIndex = index); }
    void RefreshItemList(int index) { items->SetItems(GetFilterData(index)); }

    static std::vector<std::shared_ptr<dulm::ZhenFaSync>> GetFilterData(int idx) {
        std::vector<std::shared_ptr<dulm::ZhenFaSync>> showList;
        for (const auto& [id, formation] : Cache<SpellMatrixRegion>().spellMatrixes()) {
            const auto* tmpl = config::MonsterTmpl::Find(formation->dwTypeId);
            // Rounding up puts levels 1 to 10 in band 1 and 11 to 20 in band 2: 10 / 10 gives 1,
            // and 11 / 10 = 1.1 gives 2. The division must be in floating point, or level 11 would
            // fall into band 1. A formation without a template has no level and appears only in
            // tab 0.
            if (idx == 0 || (tmpl && CeilToInt(float(tmpl->lv) / kLevelsPerBand) == idx)) showList.push_back(formation);
        }
        return showList;
    }

    Ref<SpellMatrixTabCtr> tabCtr;
    Ref<ScrollItemsView> items;
    int lastIndex = 0;
};

COMPONENT(SpellMatrixView, GameView) {
    FIELD(tabCtr, items);
    HANDLER(OnFilterChosen);
}

}  // namespace tyrsk
