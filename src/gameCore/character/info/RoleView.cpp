// The player's own role in tabs, and its page of titles.

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/text/RichText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/UIKit/TabView.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/RoleTitle.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/TitleRegion.h"
#include "gameCore/items/ItemContainerView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/PooledNameLabel.h"
#include "gameCore/ui/tips/GameTextPopupBox.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/title/Title.h"

namespace tyrsk {

class RoleView : public GameView {
    DECLARED(RoleView);

    void OnOpend() override {
        tittle->SetText(AsWritten(Cache<RoleRegion>().playerRoleName()));
        guildInfo->ShowName(Cache<RoleRegion>().playerGuildId());
        mTabView->SetSelectedIndex(0);
        Cache<ItemRegion>().UpdateAllEquipRepairRedPoint();
    }

    bool OnViewEvent(const std::string& eventType, const Any& param) override {
        const GameItemGrid* grid = eventType == kBagItemDoubleClicked ? ItemAs<GameItemGrid>(param) : nullptr;
        const config::ItemTmpl* tmpl = grid ? grid->tmpl() : nullptr;
        if (!tmpl || tmpl->id <= Constants::ITEM_ID_EQUIP_START || tmpl->isPetEquip) return false;
        grid->EquipOnRoleOrPet();
        return true;
    }

    Ref<Label> tittle;
    Ref<PooledNameLabel> guildInfo;
    Ref<TabView> mTabView;
};

class RoleTitleItem : public ScrollItemsViewItem {
    DECLARED(RoleTitleItem);

    const title::tagTitleData& Data() const { return *Item<title::tagTitleData>(); }

    void OnItemSourceChanged() override {
        const int32_t id = Data().dwTitleID;
        const auto* title = config::RoleTitle::Find(id);
        titleName->SetText(!title ? "" : IsBlank(title->nameStr) ? title->name : title->nameStr);
        titleEnable->SetOnSilently(id == Cache<TitleRegion>().playerTittleId0() ||
                                   id == Cache<TitleRegion>().playerTittleId1() ||
                                   id == Cache<TitleRegion>().playerTittleId2());
    }

    void OnEnableUseChanged(bool isOn) {
        Cache<TitleRegion>().RequestUseTitle(Data().dwTitleID, isOn);
        OnItemSourceChanged();  // shows the old state until the server accepts the new one
    }

    void OnClickThis() {
        if (const auto* title = config::RoleTitle::Find(Data().dwTitleID)) {
            GameUI::Instance()->textPopupBox->ShowItem(title->dec + "\n" + Term(*title), "", titleName->GetBox());
        }
        Select();
    }

    std::string Term(const config::RoleTitle& title) const {
        if (title.timeLimit <= 0) return "<color=#00e600>有效期:永久";
        const DateTime end = Clock::ToLocalTime(ServerTime::ConvertToUTCTime(Data().dwTime) +
                                                TimeSpan::FromMilliseconds(title.timeLimit * TimeSpan::kHour));
        return Format("<color=#e60000>有效期至{0}月{1}日{2}:{3:D2}", end.Month(), end.Day(), end.Hour(), end.Minute());
    }

    Ref<Label> titleName;
    Ref<Toggle> titleEnable;
};

class RoleTitlePage : public Component, public TitleRegion::TitleListener {
    DECLARED(RoleTitlePage);

    void OnCreate() override {
        ListenOnlyWhileShown();
        Cache<TitleRegion>().AddTitleListener(this);
    }
    // Requests the titles each time that the page is shown, because a change of server clears them.
    void OnEnable() override {
        Cache<TitleRegion>().TryRequestPlayerRoleTitleList();
        RefreshUI();
    }

    void OnTitleListDataInited() override { RefreshUI(); }
    void OnTitleListUpdated() override { RefreshUI(); }
    void OnTitleUseUpdated(int32_t) override { RefreshUI(); }
    void RefreshUI() {
        const auto titles = Cache<TitleRegion>().PlayerRoleTitleList();
        mTittleList->SetItems(titles.get());
        if (!titles) mTittleList->ExpectItems();
    }

    Ref<CustomListView> mTittleList;
};

COMPONENT(RoleView, GameView) {
    FIELD(tittle, guildInfo, mTabView);
}

COMPONENT(RoleTitleItem, ScrollItemsViewItem) {
    FIELD(titleName, titleEnable);
    HANDLER(OnEnableUseChanged, OnClickThis);
}

COMPONENT(RoleTitlePage, Component) {
    FIELD(mTittleList);
}

}  // namespace tyrsk
