// The window of the player's relations, with its pages. RelationRows.cpp has the rows.

#include <optional>

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameConfigs/Constants.h"
#include "gameCore/data/regions/BlackRegion.h"
#include "gameCore/data/regions/BrotherRegion.h"
#include "gameCore/data/regions/FoeRegion.h"
#include "gameCore/data/regions/FriendRegion.h"
#include "gameCore/data/regions/MentorRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/master/Master.h"
#include "gameProtocal/tyrsk/social/Brothers.h"
#include "gameProtocal/tyrsk/social/Relations.h"

namespace tyrsk {

class SocialView : public GameView {
    static constexpr float kRefreshSeconds = 5;

    void OnOpend() override {
        // An empty time means that nothing was requested yet, so the first opening sends. After a
        // request at second 100, an opening at 103 or at exactly 105 sends nothing, and one at 106
        // sends again. A skipped opening does not move the stored time, so frequent openings
        // cannot postpone the next request forever.
        if (preRequestRefreshListTime && Time::Real() - *preRequestRefreshListTime <= kRefreshSeconds) return;
        preRequestRefreshListTime = Time::Real();
        // The window requests the brothers and the friends only. The foe, black list and mentor
        // pages show what their regions hold and follow the events of those regions.
        Cache<BrotherRegion>().RequestRefreshPlayerBrotherList();
        Cache<FriendRegion>().RequestRefreshPlayerFriendList();
    }

    std::optional<float> preRequestRefreshListTime;
};

COMPONENT(SocialView, GameView) {}

/// The base of the pages. A page refreshes when it is shown, and listens only while it is shown.
class RelationPage : public Component {
protected:
    RelationPage() { ListenOnlyWhileShown(); }
    // Must cope with a region that has no data yet, since OnEnable can call it before the server
    // has answered.
    virtual void Refresh() = 0;

    Ref<CustomListView> list;

private:
    DECLARED(RelationPage);

    // Makes up for the events that the page did not receive while it was hidden. This works
    // because each Refresh rebuilds its page from the region's current data and not from the
    // event.
    void OnEnable() override { Refresh(); }
};

COMPONENT(RelationPage, Component) {
    FIELD(list);
}

/// A page with data from the friend list.
class FriendsPage : public RelationPage, public FriendRegion::FriendListener {
protected:
    // A subclass with its own OnCreate must call this one, or its page no longer follows the
    // friend list.
    void OnCreate() override { Cache<FriendRegion>().AddFriendListener(this); }

private:
    void OnFriendListDataInited() override { Refresh(); }
    void OnFriendListUpdated() override { Refresh(); }
    // The id is ignored: a change of one friend rebuilds the whole page.
    void OnFriendUpdated(int32_t) override { Refresh(); }
};

COMPONENT(FriendsPage, RelationPage) {}

class FriendPage : public FriendsPage {
    DECLARED(FriendPage);

    void Refresh() override {
        // A null result means that the friends have not arrived, which is different from an empty
        // list. Only in the null case is the list told to expect items.
        const auto friends = Cache<FriendRegion>().PlayerFriendList();
        list->SetItems(friends.get());
        if (!friends) list->ExpectItems();  // the window has requested the friends
        // The number is read from the list after SetItems, so it agrees with the rows just set.
        friendNumText->SetText(
            Format(" 好友人数:<color=#188503>{0}/{1}</color>", list->ItemsCount(), Constants::MAX_FRIENDNUM));
    }
    void OnAddFriendClick() { GameUI::Instance()->OpenConfirmBox("FriendRecommendView"); }

    Ref<Label> friendNumText;
};

COMPONENT(FriendPage, FriendsPage) {
    FIELD(friendNumText);
    HANDLER(OnAddFriendClick);
}

class FoePage : public RelationPage, public FoeRegion::FoeListener {
    void OnCreate() override { Cache<FoeRegion>().AddFoeListener(this); }
    void OnFoeListDataInited() override { Refresh(); }
    void OnFoeListUpdated() override { Refresh(); }
    void Refresh() override { list->SetItems(Cache<FoeRegion>().PlayerFoeList().get()); }
};

COMPONENT(FoePage, RelationPage) {}

class BlackPage : public RelationPage, public BlackRegion::BlackListener {
    void OnCreate() override { Cache<BlackRegion>().AddBlackListener(this); }
    void OnBlackListDataInited() override { Refresh(); }
    void OnBlackListUpdated() override { Refresh(); }
    void Refresh() override { list->SetItems(Cache<BlackRegion>().PlayerBlackList().get()); }
};

COMPONENT(BlackPage, RelationPage) {}

class MentorPage : public RelationPage, public MentorRegion::MentorListener {
    void OnCreate() override { Cache<MentorRegion>().AddMentorListener(this); }
    void OnMentorListDataInited() override { Refresh(); }
    void OnMentorListUpdated() override { Refresh(); }
    void Refresh() override { list->SetItems(Cache<MentorRegion>().PlayerMentorList().get()); }
};

COMPONENT(MentorPage, RelationPage) {}

/// The page of sworn brothers. It also uses the friend list, which has their online states.
class BrotherPage : public FriendsPage, public BrotherRegion::BrotherListener {
    DECLARED(BrotherPage);

    void OnCreate() override {
        // Keeps the friend listener next to the brother listener. Without it, a brother who comes
        // online would stay grey until the next brother event or the next showing of the page.
        FriendsPage::OnCreate();
        Cache<BrotherRegion>().AddBrotherListener(this);
    }
    void OnBrotherListDataInited() override { Refresh(); }
    void OnBrotherListUpdated() override { Refresh(); }
    void Refresh() override {
        const auto brothers = Cache<BrotherRegion>().PlayerBrotherList();
        list->SetItems(brothers.get());
        // Without a list there is nothing to add up, and the return keeps the loop below from
        // dereferencing null.
        if (!brothers) return BrotherNumText->SetText("当前还没有结拜!");
        const auto player = Cache<RoleRegion>().PlayerRoleAttData();
        // The list leaves out the player, so the player's share starts the sum and the count below
        // gets one more. With 20 for the player and brothers at 30 and 50, the text shows 3 people
        // and 100. If the player's record is missing, the share is 0 but the player is still
        // counted.
        int64_t total = player ? player->nBrotherhood : 0;
        for (const auto& brother : *brothers) total += brother.nBrotherhood;
        BrotherNumText->SetText(
            Format("结拜人数:<color=#188503>{0}</color><space=80>结拜总义气值:<color=#188503>{1}</color>",
                   list->ItemsCount() + 1, total));
    }

    Ref<Label> BrotherNumText;
};

COMPONENT(BrotherPage, FriendsPage) {
    FIELD(BrotherNumText);
}

/// The page of the player's spouse. It takes the spouse's data from the friend list, because the client has no other
/// data about a spouse.
class CouplePage : public FriendsPage, public RoleRegion::RoleDataListener {
    void OnCreate() override {
        FriendsPage::OnCreate();
        Cache<RoleRegion>().AddRoleDataListener(this);
    }
    void OnRoleDataUpdate(int32_t dwId) override {
        // Updates of other roles are skipped, because the spouse's id is taken from the player's
        // own data.
        if (dwId == Cache<RoleRegion>().playerRoleId()) Refresh();
    }
    void Refresh() override {
        // Null if the friend list has no record under the spouse's id. The page then has no row,
        // and FriendsPage refreshes it when the friend list changes.
        const social::tagFriendInfo* spouse = Cache<FriendRegion>().FindFirendData(Cache<RoleRegion>().SpouseId());
        // Presents the single record as a list of one, or as an empty list for null, so the page
        // can use the same list view as the others.
        list->SetItems(std::span(spouse, spouse ? 1 : 0));
    }
};

COMPONENT(CouplePage, FriendsPage) {}

}  // namespace tyrsk
