// The pages that take donated items: the warehouse and the library. Only the leader can donate to the library.

#include <algorithm>

#include "Zevrin.CoreModule/Strings.h"
#include "engine/input/Input.h"
#include "engine/scene/Declare.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/TabView.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/GuildTmpl.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/SkillShow.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/SkillIds.h"
#include "gameCore/data/regions/DayCounterRegion.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameCore/guild/GuildPage.h"
#include "gameCore/items/BatchOperationConfirmView.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/items/GameWareTabCtr.h"
#include "gameCore/items/ItemCell.h"
#include "gameCore/items/picker/ItemSelectView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/PooledNameLabel.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {

/// A page that takes donated items. It also decides which items the picker offers.
class GuildStorePage : public GuildPage, public ItemSelectView::IFilterCallback {
protected:
    using Slot = std::shared_ptr<GameItemGrid>;

    virtual bool Takes(const config::ItemTmpl& tmpl) const = 0;
    virtual void Donate(int64_t serial, int16_t count) = 0;

private:
    bool IsSupportSelectNum() override { return true; }
    bool IsShowSearchBox() override { return true; }

    bool Match(const Slot& slot) override {
        return slot->tmpl() && slot->item()->byBind == 0 &&
               !Cache<StallRegion>().FindStallGrid(slot->item()->n64_serial) && Takes(*slot->tmpl());
    }

    void OnSelectItem(const ItemSelectView::Slots* slots, const ItemSelectView::Counts* counts) override {
        for (size_t i = 0; slots && i < slots->size(); ++i)
            Donate((*slots)[i]->item()->n64_serial, int16_t((*counts)[i]));
    }
};

// The warehouse

class GuildWareCell : public ItemCell {
    DECLARED(GuildWareCell);

    void RefreshUI() override {
        ItemCell::RefreshUI();
        const config::ItemTmpl* tmpl = Grid()->tmpl();
        costContribution->SetText(tmpl ? std::to_string(tmpl->buy_contribution) : "");
    }

    void OnClicked(const Slot& slot, bool) override {
        Select();
        GameUI::Instance()->itemPopupBox->ShowItem(slot, nullptr, Frame());
    }

    Ref<Label> costContribution;
};

COMPONENT(GuildWareCell, ItemCell) {
    FIELD(costContribution);
}

class GuildWareLogRow : public ScrollItemsViewItem {
    DECLARED(GuildWareLogRow);

    void OnItemSourceChanged() override {
        const auto& line = *Item<guild::SGuildWareSellInfo>();
        const auto* item = config::ItemTmpl::Find(line.dwItemId);
        const char* key = line.nType == GuildMgr::kDonate ? "E_Guild_1036" : "E_Guild_1050";
        roleName->ShowName(line.dwRoleId);
        deed->SetText(
            item ? StringConfig::GetFormatValue(key, item->name, ServerTime::ConvertServFormatTime(line.dwTime)) : "");
    }

    Ref<PooledNameLabel> roleName;
    Ref<Label> deed;
};

COMPONENT(GuildWareLogRow, ScrollItemsViewItem) {
    FIELD(roleName, deed);
}

class GuildWarePage : public GuildStorePage, public ItemRegion::ItemListener {
    DECLARED(GuildWarePage);

    void OnCreate() override {
        ListenOnlyWhileShown();
        Cache<ItemRegion>().AddItemListener(this);
    }

    void OnItemChanged(int32_t container, int32_t) override { OnItemContainerUpdated(container); }
    void OnItemContainerUpdated(int32_t container) override {
        if (container == Constants::EICT_GuildWare) RedrawSoon();
    }

    void Request() override { Manager().SendGetGuildWareItems(); }
    void Redraw() override { UpdateWareData(); }

    void UpdateWareData() {
        const auto* member = Manager().GetLocalMember();
        const auto* tmpl = config::GuildTmpl::Find(Guild().cur_level);
        guildContribution->SetText(member ? std::to_string(member->nContribution) : "");
        guildEquipNum->SetText(
            Format("{0}/{1}", Cache<DayCounterRegion>().GetDayClearThreeData(Constants::ERDCT_GuildWare_Sell_Times),
                   GAMECFG::Instance().GuildWareSellTimes));
        categories->SetSelectedIndex(std::max(categories->SelectedIndex(), 0));
        guildWareNum->SetText(tmpl ? Format("{0}/{1}", ItemsOf(0).size(), tmpl->guild_storehouse) : "");
        wareLog->SetItems(Manager().GetWareLogList());
        for (int level = 0; const auto& toggle : limitLevels) toggle->SetOnSilently(level++ == Guild().n16WareBuylv);
        autoDestroy->SetOnSilently(Guild().bAutoDel > 0);
    }

    void OnWareTabClick() { LoadWareItems(categories->SelectedIndex()); }

    /// The items of this category, or all items for 0.
    static std::vector<Slot> ItemsOf(int category) {
        std::vector<Slot> items;
        if (const ItemContainer* slots = Cache<ItemRegion>().GetItemsContainer(Constants::EICT_GuildWare)) {
            std::ranges::copy_if(*slots, std::back_inserter(items), [category](const Slot& slot) {
                return slot->tmpl() && (category == 0 || slot->tmpl()->hangUpPickUpType == category);
            });
        }
        return items;
    }

    void LoadWareItems(int category) {
        const std::vector<Slot> currentShowItems = ItemsOf(category);
        const auto isSelected = [serial = selectedSerial](const Slot& slot) {
            return slot->item()->n64_serial == serial;
        };
        const auto selected = std::ranges::find_if(currentShowItems, isSelected);
        wareItems->SetItems(currentShowItems);
        wareItems->SetSelectedIndex(selected != currentShowItems.end() ? int(selected - currentShowItems.begin()) : -1);
    }

    /// Store the selected item, not its slot: if another member takes the item, the slot may get a different one.
    void OnWareListSelectIndexChanged() {
        const auto* slot = wareItems->SelectedItem<GameItemGrid>();
        selectedSerial = slot && slot->item() ? slot->item()->n64_serial : 0;
    }

    /// The selected item. When none is selected, shows the tip `key` and returns null.
    const GameItemGrid* SelectedOrTip(std::string_view key) const {
        const auto* slot = wareItems->SelectedItem<GameItemGrid>();
        if (slot && slot->tmpl()) return slot;
        Tip::Show(StringConfig::GetValue(key));
        return nullptr;
    }

    void OnExchangeClicked() {
        const GameItemGrid* slot = GameScene::RefusesUse() ? nullptr : SelectedOrTip("E_Guild_1035");
        if (!slot) return;
        const auto exchange = [serial = slot->item()->n64_serial](int32_t count) {
            if (count > 0 && count <= INT16_MAX)
                GuildMgr::SendGuildWareItemOp(serial, GuildMgr::kExchange, int16_t(count));
        };
        BatchOperationConfirmView::Open(slot->tmpl()->name, "确定", "取消", slot->item()->n16Num, 1, {this, exchange});
    }

    void OnContributeClicked() {
        if (!GameScene::RefusesUse()) ItemSelectView::Show(this);
    }

    /// Shows one panel and hides the others, because all of them use the same place beside the grid. Null hides all.
    void ShowPanel(Node* chosen) {
        for (const auto& panel : {logPanel, managePanel, destroyPanel}) panel->SetActive(panel.Get() == chosen);
    }

    void OnWareLogClicked() {
        ShowPanel(logPanel.Get());
        GuildMgr::SendGetGuildWareLog();
    }

    void OnWareManageClicked() { ShowPanel(managePanel.Get()); }
    void OnOpenDestroyClicked() { ShowPanel(destroyPanel.Get()); }
    void ClosePanel() { ShowPanel(nullptr); }

    // The next two functions first reset the toggles to the server's values, so that a refused change does not stay
    // selected.
    void OnWareManageSelect(int level) {
        if (!limitLevels.at(level)->IsOn()) return;
        for (int i = 0; const auto& toggle : limitLevels) toggle->SetOnSilently(i++ == Guild().n16WareBuylv);
        Manager().SendGuildWareLimitBuyLv(uint8_t(level));
    }

    void OnWareDestroySelect(bool on) {
        autoDestroy->SetOnSilently(Guild().bAutoDel > 0);
        Manager().SendGuildWareAutoDel(on);
    }

    void OnDestroyClicked() {
        if (const auto* slot = SelectedOrTip("E_Guild_1043")) GuildMgr::SendGuildWareDelItems(slot->item()->n64_serial);
    }

    std::string GetShowTitle() override { return "请选择要捐献的物品"; }
    bool Takes(const config::ItemTmpl& tmpl) const override { return tmpl.sell_contribution > 0; }
    void Donate(int64_t serial, int16_t count) override {
        GuildMgr::SendGuildWareItemOp(serial, GuildMgr::kDonate, count);
    }

    Ref<TabView> categories;
    Ref<CustomGridView> wareItems;
    Ref<CustomListView> wareLog;
    Ref<Label> guildContribution, guildEquipNum, guildWareNum;
    Ref<Node> logPanel, managePanel, destroyPanel;
    std::vector<Ref<Toggle>> limitLevels;
    Ref<Toggle> autoDestroy;
    int64_t selectedSerial = 0;
};

COMPONENT(GuildWarePage, GuildPage) {
    FIELD(categories, wareItems, wareLog, guildContribution, guildEquipNum, guildWareNum);
    FIELD(logPanel, managePanel, destroyPanel, limitLevels, autoDestroy);
    HANDLER(OnWareTabClick, OnWareListSelectIndexChanged, OnExchangeClicked, OnContributeClicked, OnWareLogClicked,
            OnWareManageClicked, OnOpenDestroyClicked, ClosePanel, OnWareManageSelect, OnWareDestroySelect,
            OnDestroyClicked);
}

// The library

class GuildBookCell : public ScrollItemsViewItem {
    DECLARED(GuildBookCell);

    /// Always found, because the page lists only books that SkillShow has.
    const config::SkillShow& Skill() const { return *config::SkillShow::Find(Book().skillID); }
    const GuildBook& Book() const { return *Item<GuildBook>(); }

    void OnItemSourceChanged() override {
        const auto* skill = config::SkillTmpl::Find(FirstLayerOf(Book().skillID));
        icon->SetIconId(skill ? skill->icon : IconImage::kNoIcon);
        textName->SetText(Skill().skillName);
        textName->SetColor(Constants::ItemQualityColors[Skill().quality]);
        inputPrice->SetInteractable(GuildMgr::Instance().IsPlayerLeader());
        // Keep a price that the player is typing when the page refreshes. But scrolling may show another book in this
        // cell.
        const bool isSameBook = std::exchange(shownBook, Book().skillID) == Book().skillID;
        if (isSameBook && inputPrice->IsEditing()) return;
        inputPrice->SetTextSilently("");  // otherwise it would be sent as the new book's price
        inputPrice->Unfocus();
        ShowPrice();
    }

    void ShowPrice() { inputPrice->SetTextSilently(std::to_string(Book().contribution)); }

    void OnClickBookItem() {
        Select();
        GameUI::Instance()->itemPopupBox->ShowText(Skill().skillName, Skill().skillSpaceTips, Input::MousePosition(),
                                                   GameItemPopupBox::kMenuFlagLearn, Book());
    }

    /// Sends the new price. Shows the old price until the server accepts the new one.
    void OnItemPriceChanged() {
        if (const auto price = TryParseInt(inputPrice->Text()))
            GuildMgr::SendChangeBookContribution(Book().skillID, *price);
        ShowPrice();
    }

    Ref<IconImage> icon;
    Ref<Label> textName;
    Ref<InputField> inputPrice;
    int32_t shownBook = 0;
};

COMPONENT(GuildBookCell, ScrollItemsViewItem) {
    FIELD(icon, textName, inputPrice);
    HANDLER(OnClickBookItem, OnItemPriceChanged);
}

class GuildLibraryPage : public GuildStorePage {
    DECLARED(GuildLibraryPage);

    void Request() override {
        Manager().SendGetLibrary();
        if (Manager().LibraryBooks().empty()) bookItems->ExpectItems();
    }
    void Redraw() override { UpdateLibraryData(); }

    void UpdateLibraryData() {
        qualities->SetSelectedIndex(std::max(qualities->SelectedIndex(), 0));
        textBookNum->SetText(Format("{0}本", Manager().LibraryBooks().size()));
        btnCommit->SetActive(Manager().IsPlayerLeader());
    }

    void OnLibraryTabSelected() {
        const int currentBookQuality = qualities->SelectedIndex();
        std::vector<GuildBook> guildBooks;
        for (const auto& [id, book] : Manager().LibraryBooks()) {
            const auto* skill = config::SkillShow::Find(id);
            if (skill && (currentBookQuality == 0 || skill->quality == currentBookQuality)) guildBooks.push_back(book);
        }
        bookItems->SetItems(guildBooks);
        bookItems->SetSelectedIndex(-1);
    }

    void OnBtnCommitClick() { ItemSelectView::Show(this); }

    std::string GetShowTitle() override { return "请选择要捐献的藏书"; }
    /// Accepts books that the library does not have yet. Rejects a book whose skill is not in SkillShow, because the
    /// library cannot show it.
    bool Takes(const config::ItemTmpl& tmpl) const override {
        const int32_t book = ShortId(tmpl.special_function_value_1);
        return BagItemTabType(tmpl.hangUpPickUpType) == BagItemTabType::GongFa && config::SkillShow::Find(book) &&
               !Manager().HaveBook(book);
    }
    void Donate(int64_t serial, int16_t) override { GuildMgr::SendCommitBook(serial); }

    Ref<TabView> qualities;
    Ref<CustomGridView> bookItems;
    Ref<Label> textBookNum;
    Ref<Node> btnCommit;
};

COMPONENT(GuildLibraryPage, GuildPage) {
    FIELD(qualities, bookItems, textBookNum, btnCommit);
    HANDLER(OnLibraryTabSelected, OnBtnCommitClick);
}

}  // namespace tyrsk
