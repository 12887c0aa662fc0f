/*
 * Runs the main pet window: a list of pets and free places, the details of the selected pet, and
 * pages that share its record. A selection goes through OnPetSelectChanged to ShowPet, which
 * stores the record in showPetData and hands it to the pages. Notices about a pet carry its id,
 * which is compared with showPetData before the details are redrawn. The buttons send requests or
 * open other windows, and leave showPetData as it is.
 */
#include "gameCore/pets/PetView.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/SelectableShow.h"
#include "gameBase/net/NetManager.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/OtherBuffRegion.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/items/picker/ItemSelectView.h"
#include "gameCore/pets/PetCombinePanel.h"
#include "gameCore/pets/PetDataPanel.h"
#include "gameCore/pets/PetPreviewView.h"
#include "gameCore/social/chat/ChatView.h"
#include "gameCore/trade/BuyConfirmView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/AskToConfirm.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk {
namespace {

/// Besides pets, the list has texts: an empty one for each free place, and this one at the end. A click on it offers to
/// add another place.
constexpr const char* kExpansionEntry = "lock";
constexpr int32_t kExpansionIcon = 901;
// The item picker offers only items whose template has this special_function.
constexpr int32_t kPetItemFunction = 21;
/// Limits the list, even if the server sends a larger number of places.
constexpr int32_t kMostListedPets = 1000;

std::shared_ptr<GameItemGrid> FindExpansionItem() {
    return Cache<ItemRegion>().FindItemByTmplId(Constants::EICT_Bag, GAMECFG::Instance().petListExpandCost);
}

}  // namespace

// A row stands for a pet, a free place or the expansion entry. Item gives a record only for a pet,
// and IsExpansion tells the two texts apart. A click on a free place does nothing.
class PetViewListItem : public ScrollItemsViewItem {
    DECLARED(PetViewListItem);

    bool IsExpansion() const { return ItemSource().AsOr<std::string>() == kExpansionEntry; }

    void OnItemSourceChanged() override {
        const auto* pet = Item<pet::tagPetInfo>();
        GetNode()->SetName(pet ? Format("pet{0}", pet->baseRole.dwId) : IsExpansion() ? "expand" : "vacant");
        itemIcon->SetIconId(IsExpansion() ? kExpansionIcon : PetLooks::IconOf(pet));
        petLevel->SetText(pet ? Format("Lv.{0}", pet->baseRole.nLevel) : "");
        petState->SetActive(pet && pet->baseRole.eFightState == Constants::EHS_Fight);
    }
    void ShowSelect(bool isSelected) override { selectShow->SetActive(isSelected && Item<pet::tagPetInfo>()); }

    void OnClicked() {
        if (Item<pet::tagPetInfo>()) return Select();
        if (!IsExpansion()) return;
        if (!FindExpansionItem()) return BuyConfirmView::OpenShortcutBuy(GAMECFG::Instance().petListExpandCost);
        AskToConfirm("你确定要扩展宠物储藏?", nullptr, [] {
            // Looks the item up again, because it may have left the bag while the question was
            // open. The lambda captures nothing, so it does not depend on this row.
            if (const auto item = FindExpansionItem()) item->RequestUse();
        });
    }

    Ref<IconImage> itemIcon;
    Ref<Label> petLevel;
    Ref<Node> petState, selectShow;
};

// Keeps the id of the pet that was shown when the picker opened, so the items go to that pet even
// if the selection changes.
class PetView::UseItemCallback final : public Tracked, public ItemSelectView::IFilterCallback {
public:
    explicit UseItemCallback(int32_t petId) : petId(petId) {}

private:
    std::string GetShowTitle() override { return "请选择需要给宠物使用的道具"; }
    bool IsSupportSelectNum() override { return true; }
    bool IsShowSearchBox() override { return true; }
    bool IsShowClassify() override { return true; }

    bool Match(const std::shared_ptr<GameItemGrid>& grid) override {
        return grid->tmpl() && grid->tmpl()->special_function == kPetItemFunction;
    }

    void OnSelectItem(const ItemSelectView::Slots* chosen, const ItemSelectView::Counts* counts) override {
        // The two lists run in parallel: entry i of counts is the number to use from slot i. A
        // null chosen sends nothing.
        for (size_t i = 0; chosen && i < chosen->size(); ++i) (*chosen)[i]->RequestUsePetItem(petId, (*counts)[i]);
    }

    int32_t petId;
};

COMPONENT(PetViewListItem, ScrollItemsViewItem) {
    FIELD(itemIcon, petLevel, petState, selectShow);
    HANDLER(OnClicked);
}

COMPONENT(PetView, GameView) {
    FIELD(petList, petName, petLevel, battleLimit, petType, petAvatar, img_bind, noPetHint, petState, petReviveTime,
          equips);
    FIELD(basePanel, addPointPanel, skillPanel, tipsPanel, combinePanel);
    OPTIONAL(realmPanel);
    HANDLER(OnPetSelectChanged, OnFightSwitched, OnModelClicked, OnUseItemClick, SendPetToChat);
}

void PetView::OnCreate() {
    Cache<PetRegion>().AddPetListener(this);
    Cache<RoleRegion>().AddRoleDataListener(this);
    Cache<OtherBuffRegion>().AddOtherBuffListener(this);
    // When the countdown ends, RefreshState works out the remaining time again, so that the fight
    // switch can take the countdown's place.
    petReviveTime->onFinished = {this, [this] { RefreshState(); }};
}

void PetView::OnOpend() {
    // Has to come before RefreshPanels, because a refresh of the tips page can open it for a pet
    // that has just been washed.
    tipsPanel->SetActive(false);
    RefreshPetList();
    // If the same record is still selected, ShowPet returns early, so the details and the pages
    // are redrawn here in any case.
    RefreshPetInfo();
    RefreshPanels();
}

void PetView::OnCombineSucccess() {
    combinePanel->Clear();
}

// The list

void PetView::FillPetList() {
    const auto* pets = Cache<PetRegion>().PlayerPetList();
    std::vector<ListItem> entries;
    // The number of places sets the length, not the number of pets. With 4 places and 2 pets the
    // list gets 2 pets, 2 empty texts and the expansion entry, so 5 rows.
    for (int32_t i = 0; i < std::min(Cache<RoleRegion>().GetAttValue(ActorAttrType::MaxPetNum), kMostListedPets); ++i) {
        entries.push_back(pets && i < std::ssize(*pets) ? ListItem((*pets)[i]) : ListItem(std::string()));
    }
    entries.emplace_back(std::string(kExpansionEntry));
    petList->SetItems(entries);
}

void PetView::RefreshPetList() {
    FillPetList();
    const bool hasPets = Cache<PetRegion>().PlayerPetList() && !Cache<PetRegion>().PlayerPetList()->empty();
    // Turns -1 into 0 if there are pets, and leaves an index of 0 or more alone.
    petList->SetSelectedIndex(std::max(petList->SelectedIndex(), hasPets ? 0 : -1));
}

int PetView::GetPetListItemIndex(int32_t petId) const {
    for (int i = petList->ItemsCount() - 1; i >= 0; --i) {
        // Free places and the expansion entry give a null PetPtr here and are passed over.
        const auto pet = petList->GetItemSource(i).AsOr<PetPtr>();
        if (pet && pet->baseRole.dwId == petId) return i;
    }
    return -1;
}

void PetView::RefreshPetListItem(int32_t petId) {
    petList->TryRebindItem(GetPetListItemIndex(petId));
}

void PetView::OnPetSelectChanged() {
    ShowPet(petList->SelectedItem().AsOr<PetPtr>());
}

// The shown pet

bool PetView::IsShown(int32_t petId) const {
    return showPetData && showPetData->baseRole.dwId == petId;
}

std::vector<PetDataPanel*> PetView::Pages() const {
    std::vector pages{addPointPanel.Get(), basePanel.Get(), skillPanel.Get(), realmPanel.Get(), tipsPanel.Get()};
    // The realm page is optional, so its pointer may be null.
    std::erase(pages, nullptr);
    return pages;
}

void PetView::ShowPet(const PetPtr& pd) {
    // Compares pointers, so a record that changed in place counts as the same pet. Such changes
    // arrive through the notifications below.
    if (pd == showPetData) return;
    showPetData = pd;
    tipsPanel->SetActive(false);  // opens again if the new pet has just been washed
    for (PetDataPanel* page : Pages()) page->SetData(pd);
    RefreshPetInfo();
}

void PetView::RefreshPanels() {
    for (PetDataPanel* page : Pages()) page->RefreshUI();
}

void PetView::RefreshPetInfo() {
    const pet::tagPetInfo* pet = showPetData.get();
    PetLooks::ShowModel(*petAvatar, PetLooks::MonsterOf(pet));
    petName->SetText(PetLooks::NameOf(pet));
    petLevel->SetText(PetLooks::LevelOf(pet));
    petType->SetState(PetLooks::TypeOf(pet));
    SetPetEquipsData(pet);
    img_bind->SetActive(pet && pet->bIsBind);
    noPetHint->SetActive(!pet);
    for (PetDataPanel* page : {basePanel.Get(), addPointPanel.Get(), skillPanel.Get()}) {
        // Includes inactive controls, so that a page which is hidden now is in the right state
        // when it appears.
        for (Control* control : page->GetNode()->AllInChildren<Control>(Inactive::Include)) {
            // The automatic plan disables its own controls, and does not open without a pet.
            if (!control->GetNode()->FindInParents<AutoPointPanel>()) control->SetInteractable(pet != nullptr);
        }
    }
    addPointPanel->RefreshEntries();  // disables the steps that are not possible
    RefreshState();
}

// Decides between the level text, the fight switch and the countdown. A player of level 20 with a
// pet that needs 35 sees the text and no switch. At level 40 with 30 seconds left until the
// revival, the countdown shows and the switch stays hidden; at 0 seconds the switch returns.
void PetView::RefreshState() {
    const pet::tagPetInfo* pet = showPetData.get();
    const auto& reviveTimes = Cache<PetRegion>().petReviveTime();
    const auto revival = pet ? reviveTimes.find(pet->baseRole.dwId) : reviveTimes.end();
    const double wait =
        revival != reviveTimes.end() ? ServerTime::Instance().TimeLeft(revival->second).TotalSeconds() : 0;
    const bool mayCarry = Cache<RoleRegion>().playerRoleLevel() >= PetLooks::CarryLevelOf(pet);

    battleLimit->SetText(mayCarry ? "" : PetLooks::BattleLimitOf(pet));
    petState->SetSelected(pet && pet->baseRole.eFightState == Constants::EHS_Fight);
    petState->SetActive(pet && mayCarry && wait <= 0);
    petReviveTime->SetActive(wait > 0);
    if (wait > 0) petReviveTime->SetLastTime(float(wait));
}

// Notifications

void PetView::OnPetDataUpdated(int32_t petId) {
    RefreshPetListItem(petId);
    if (!IsShown(petId)) return;
    RefreshPetInfo();
    RefreshPanels();
}

void PetView::OnPetRemoved(int32_t petId) {
    // Taken before the list is filled again, because a change of the selection can replace
    // showPetData.
    const int32_t shownId = showPetData ? showPetData->baseRole.dwId : 0;
    FillPetList();
    // If the shown pet is gone, the first row is selected. Otherwise the selection follows the
    // shown pet: if it was in row 3 and the pet in row 1 was removed, it is now in row 2.
    petList->SetSelectedIndex(shownId == petId ? 0 : GetPetListItemIndex(shownId));
}

void PetView::OnPetNameChanged(int32_t petId) {
    if (IsShown(petId)) petName->SetText(PetLooks::NameOf(showPetData.get()));
}

void PetView::OnPetAttChanged(int32_t petId) {
    if (IsShown(petId)) RedrawSoon();
}

// Redraws only what depends on attributes. The model, the name and the equipment are left alone.
void PetView::Redraw() {
    basePanel->RefreshUI();
    addPointPanel->RefreshEntries();
    skillPanel->RefreshEntries();
}

void PetView::OnPetAttPointChanged(int32_t petId) {
    if (IsShown(petId)) addPointPanel->ClearTemporaryAddPointAttr();
}

void PetView::OnPetEquipChanged(int32_t petId) {
    if (IsShown(petId)) SetPetEquipsData(showPetData.get());
}

void PetView::OnRoleAttChanged(int32_t, int32_t attType, int32_t) {
    if (attType == int32_t(ActorAttrType::MaxPetNum)) RefreshPetList();
}

void PetView::OnOtherBuffListUpdated() {
    basePanel->RefreshUI();
}

// Buttons

void PetView::OnFightSwitched(bool isSelect) {
    if (!showPetData) return;
    // The route for the answer applies the new state. After a refusal it calls RefreshState, which
    // sets the switch back to the stored state.
    NetManager::Send(pet::NET_SIC_pet_start_fighting{showPetData->baseRole.dwId,
                                                     isSelect ? Constants::EHS_Fight : Constants::EHS_Sleep});
}

void PetView::OnModelClicked() {
    if (showPetData) PetShowView::Show(showPetData);
}

void PetView::OnUseItemClick() {
    if (!showPetData) return;
    ItemSelectView::Show(std::make_shared<UseItemCallback>(showPetData->baseRole.dwId));
}

void PetView::SendPetToChat() {
    // Without a pet, chat stays null as well, so the one test below covers both cases.
    ChatView* chat = showPetData ? GameUI::Loaded<ChatView>() : nullptr;
    if (!chat) return;
    chat->Open();
    chat->InsertPet(showPetData.get());
}

}  // namespace tyrsk
