// The windows in which the player chooses what to hand in for a quest. Their parameter is the quest's id as a text.

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameCore/character/disciples/LotteryRoleView.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/RealmName.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/items/HeldItem.h"
#include "gameCore/items/ItemCell.h"
#include "gameCore/ui/HeadIcon.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/pet/Pet.h"
#include "gameProtocal/tyrsk/quest/Quest.h"

namespace tyrsk {

// Base of the pickers. Opening parses the quest's id, looks up the quest and calls Init(), where
// the subclass builds its list from `questTmpl`. The subclass then passes the chosen entry to
// Submit().
class QuestPicker : public GameView {
protected:
    /// Fills the list and selects its first row.
    virtual void Init() = 0;

    // Takes an item's serial number or a role's id, since both travel in the same field of the
    // message. Needs a non-null `questTmpl`. The subclasses keep to this by submitting only an
    // entry of their list, which is empty without a quest.
    void Submit(int64_t serialOrRoleId) {
        NetManager::Send(quest::NET_SIC_complete_quest{
            .dwNPCID = questTmpl->CompleteNpcId, .u16QuestID = int16_t(questTmpl->id), .n64ItemId = serialOrRoleId});
        Close();
    }

    /// Null when the table has no quest with the given id. The list is then empty.
    const config::QuestTmpl* questTmpl = nullptr;

private:
    bool OnBeforeOpen(const Any& param) override {
        const auto* text = ParamAs<std::string>(param);
        const auto id = text ? TryParseInt(*text) : std::nullopt;
        // Refuses to open for a missing text, a text that is not a number, or an id that Submit()
        // could not send as 16 bits. For example, "40000" is refused because the largest value is
        // 32767. An id in range that the table does not know still opens the window.
        if (!id || !std::in_range<int16_t>(*id)) return false;
        questTmpl = config::QuestTmpl::Find(*id);
        // Must follow the lookup, because the lists are filtered by `questTmpl`.
        Init();
        return true;
    }
};

class QuestSelectItemViewItem : public ScrollItemsViewItem {
    DECLARED(QuestSelectItemViewItem);

    void OnItemSourceChanged() override {
        const auto* slot = Item<GameItemGrid>();
        if (!slot || !slot->tmpl()) return;
        ShowItemIcon(*itemIcon, slot);
        itemName->SetText(slot->tmpl()->name);
        // A single item shows no number: a count of 1 gives an empty text, a count of 5 gives "5".
        itemCount->SetText(slot->item()->n16Num >= 2 ? std::to_string(slot->item()->n16Num) : "");
    }

    Ref<Label> itemName, itemCount;
    Ref<IconImage> itemIcon;
};

COMPONENT(QuestSelectItemViewItem, ScrollItemsViewItem) {
    FIELD(itemName, itemCount, itemIcon);
}

// Lists the bag's items that the quest asks for. The choice is kept as a held item and not as a
// row number, because each change of the bag rebuilds the list and may move the rows.
class QuestSelectItemView : public QuestPicker, public ItemRegion::ItemListener {
    DECLARED(QuestSelectItemView);

    void OnCreate() override {
        ListenOnlyWhileShown();
        Cache<ItemRegion>().AddItemListener(this);
    }

    void Init() override {
        // Forgets the choice of an earlier opening, so that RefreshUI() cannot select it again for
        // another quest. The first row is selected only after the list has been filled.
        chosen = {};
        RefreshUI();
        if (!itemsData.empty()) itemList->SetSelectedIndex(0);
    }

    void OnItemsDataInited() override { RefreshUI(); }
    void OnItemContainerUpdated(int32_t icType) override {
        if (icType == Constants::EICT_Bag) RefreshUI();
    }
    // The slot number is ignored, because any change in the bag rebuilds the whole list.
    void OnItemChanged(int32_t icType, int32_t) override { OnItemContainerUpdated(icType); }

    /// Keeps the chosen item selected. Selects nothing when the item has left the bag.
    void RefreshUI() {
        InitItemsData();
        itemList->SetItems(itemsData);
        const auto found = std::ranges::find(itemsData, chosen.Find());
        // If the chosen item is now the third match, the index is 2.
        itemList->SetSelectedIndex(found != itemsData.end() ? int(found - itemsData.begin()) : -1);
    }

    void InitItemsData() {
        itemsData.clear();
        const ItemContainer* bag = Cache<ItemRegion>().GetItemsContainer(Constants::EICT_Bag);
        if (!questTmpl || !bag) return;
        // Walks the bag backwards, so the last slots come first: matches at positions 2, 5 and 9
        // are listed as 9, 5, 2.
        std::copy_if(bag->rbegin(), bag->rend(), std::back_inserter(itemsData),
                     [this](const auto& slot) { return MatchItem(*slot); });
    }

    bool MatchItem(const GameItemGrid& slot) const {
        // The test for an empty slot must come first, because the second test reads the slot's
        // item.
        return !slot.IsEmpty() && slot.item()->dw_data_id == questTmpl->needItem;
    }

    void OnItemSelected(int index) {
        // Ignores -1, so a list that loses its selection does not overwrite `chosen`. Whether the
        // item can still be handed in is decided by the lookup in OnSubmitClicked().
        if (index >= 0) chosen = HeldItem(itemsData.at(size_t(index)));
    }

    void OnSubmitClicked() {
        // Looks the item up at the moment of the click, because the bag may have changed since the
        // row was selected.
        const auto slot = chosen.Find();
        slot ? Submit(slot->item()->n64_serial) : Tip::Show("请选择任务提交的道具!");
    }

    Ref<CustomGridView> itemList;
    ItemContainer itemsData;
    HeldItem chosen;
};

COMPONENT(QuestSelectItemView, GameView) {
    FIELD(itemList);
    HANDLER(OnItemSelected, OnSubmitClicked);
}

/// A row for a member of the family, or for a pet.
class QuestSelectPetViewItem : public ScrollItemsViewItem {
    DECLARED(QuestSelectPetViewItem);

    void OnItemSourceChanged() override {
        // One row class serves two kinds of data, so it tries each type in turn. A role's level is
        // shown as a realm name, a pet's level as a plain number, such as "Lv.12".
        if (const auto* role = Item<BaseRoleSync>()) {
            petIcon->ShowRole(role);
            petName->SetText(RoleNameOf(*role));
            petLevel->SetText(RealmName(role->nLevel));
        } else if (const auto* pet = Item<pet::tagPetInfo>()) {
            const auto* kind = config::MonsterTmpl::Find(pet->baseRole.dwTypeId);
            // A pet whose type is not in the table gets icon 0, but still shows its name and
            // level.
            petIcon->Show(kind ? kind->icon : 0);
            petName->SetText(RoleNameOf(pet->baseRole));
            petLevel->SetText(Format("Lv.{0}", pet->baseRole.nLevel));
        }
    }

    Ref<HeadIcon> petIcon;
    Ref<Label> petName, petLevel;
};

COMPONENT(QuestSelectPetViewItem, ScrollItemsViewItem) {
    FIELD(petIcon, petName, petLevel);
}

// Lists the roles that can be handed in and shows the selected one in the embedded view.
// OnPetSelectChanged() copies the selection from the list to that view.
class QuestSelectPetView : public QuestPicker, public RoleRegion::RoleDataListener {
    DECLARED(QuestSelectPetView);
    using RolePtr = std::shared_ptr<BaseRoleSync>;

    void OnCreate() override {
        ListenOnlyWhileShown();
        Cache<RoleRegion>().AddRoleDataListener(this);
    }

    void Init() override {
        chosenRole->SetActive(true);  // a change of map may have closed this embedded view
        petsList->SetItems(InitRolesData());
        // An empty list gets the index -1, because there is no row 0 to select.
        petsList->SetSelectedIndex(petsList->ItemsCount() > 0 ? 0 : -1);
    }

    std::vector<RolePtr> InitRolesData() const {
        std::vector<RolePtr> rolesData;
        // Without a quest, or for a quest that names no pet, the list stays empty and nothing can
        // be submitted.
        if (!questTmpl || questTmpl->needPetId.empty()) return rolesData;
        for (const auto& [id, role] : Cache<RoleRegion>().RoleDatas()) {
            // The region's roles include the player's own, which must not be offered.
            if (role->dwId != Cache<RoleRegion>().playerRoleId()) rolesData.push_back(role);
        }
        return rolesData;
    }

    /// Selects nobody when the chosen role has left the family.
    void OnRoleDataRemove(int32_t) override {
        // Reads the selection before SetItems() replaces the list it belongs to. With nothing
        // selected this is null, which matches no role, so the new index is -1.
        const auto chosen = petsList->SelectedItem().AsOr<RolePtr>();
        const std::vector<RolePtr> rolesData = InitRolesData();
        const auto found = std::ranges::find(rolesData, chosen);
        petsList->SetItems(rolesData);
        petsList->SetSelectedIndex(found != rolesData.end() ? int(found - rolesData.begin()) : -1);
    }

    // Init() runs before the window is open, so the selection it made is passed to the embedded
    // view once more here.
    void OnOpend() override { OnPetSelectChanged(); }
    void OnPetSelectChanged() { chosenRole->SetRoleData(petsList->SelectedItem().AsOr<RolePtr>()); }

    void OnSubmitClicked() {
        const auto* role = petsList->SelectedItem<BaseRoleSync>();
        role ? Submit(role->dwId) : Tip::Show("请选择任务提交的弟子!");
    }

    Ref<CustomListView> petsList;
    Ref<LotteryRoleView> chosenRole;
};

COMPONENT(QuestSelectPetView, GameView) {
    FIELD(petsList, chosenRole);
    HANDLER(OnPetSelectChanged, OnSubmitClicked);
}

}  // namespace tyrsk
