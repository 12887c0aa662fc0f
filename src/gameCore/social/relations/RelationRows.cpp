// The rows of the six pages of "SocialView".

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/HotFix.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/RealmName.h"
#include "gameCore/data/regions/BrotherRegion.h"
#include "gameCore/data/regions/FriendRegion.h"
#include "gameCore/social/RoleNameLabel.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/PooledNameLabel.h"
#include "gameCore/ui/dialogs/MenuPopup.h"
#include "gameProtocal/tyrsk/master/Master.h"
#include "gameProtocal/tyrsk/social/Brothers.h"
#include "gameProtocal/tyrsk/social/Relations.h"
#include "gameProtocal/tyrsk/team/Invitations.h"

namespace tyrsk {
namespace {

constexpr Color DefaultNameColor = Color::FromRgba(0x88e500ff);
constexpr Color DefaultProfColor = Color::FromRgba(0xe5c004ff);
constexpr Color DefaultLevColor = Color::FromRgba(0xcec8aaff);
constexpr Color DefaultSexColor = Color::FromRgba(0x16d5cdff);
constexpr Color DefaultFrivalColor = Color::FromRgba(0xc9d516ff);
// The extra columns of the friend, brother, mentor and spouse rows share one colour, so a change
// to DefaultFrivalColor changes all of them.
constexpr Color DefaultBrotherDescColor = DefaultFrivalColor;
constexpr Color DefaultBrotherhoodColor = DefaultFrivalColor;
constexpr Color DefaultMentorShipColor = DefaultFrivalColor;
constexpr Color DefaultKilledTimesColor = Color::FromRgba(0x05c905ff);
constexpr Color DefaultBeKilledTimesColor = Color::FromRgba(0xc90505ff);

// The words are picked by position. MentorListItem indexes the first table with eMemberType, so 0
// gives 徒弟, 1 gives 师傅 and 2 gives 同门. CoupleListItem indexes the second with bySex, so 0 gives 老婆
// and 1 gives 老公. A new order here changes what the rows say.
constexpr const char* kMentorWords[] = {"徒弟", "师傅", "同门"};
constexpr const char* kSpouseWords[] = {"老婆", "老公"};
constexpr NameTable REL_NAME{kMentorWords}, REL_NAMES{kSpouseWords};

// Handles a choice in the menu of a row. The entry's text is the key, so it must match the strings
// that the MenuNames overrides return; a text without a branch here does nothing. The index is
// ignored, because the fourth place is 拉黑 in one menu and 踢出 in others.
void OnRelationMenuClicked(int, const std::string& entry, const Any& context) {
    // The type must match that of RelationRow::roleId, which OnPointerClick passes as the context.
    const auto roleId = context.As<int32_t>();
    if (entry == "查看") GameUI::Instance()->TryOpenOtherRoleView(roleId);
    if (entry == "组队") NetManager::Send(team::NET_SIC_invite_join_team{.dwDestRoleID = roleId});
    if (entry == "私聊") Raise(WhisperWanted{roleId});
    if (entry == "拉黑") NetManager::Send(social::NET_SIC_move_to_black_list{roleId});
    if (entry != "踢出") return;
    HotFix::Call("KickBrotherRole", roleId);
}

}  // namespace

/// The base of the rows: the four columns that every page has, and the menu.
class RelationRow : public ScrollItemsViewItem, public ClickHandler {
protected:
    /// Call this before ShowColumn, whose colour depends on whether the role is online.
    void ShowRole(int32_t id, bool isOnline, uint8_t profession, const std::string& level, uint8_t sex) {
        // Both values are stored before anything is drawn: the ShowColumn calls below read the
        // online state, and a later click on the row or its buttons uses the id.
        roleId = id;
        online = isOnline;
        // The name label gets the id and not a text, so it cannot go through ShowColumn and needs
        // its own choice between colour and grey.
        roleName->ShowName(PooledNameLabel::NameType::roleName, id);
        roleName->SetColor(online ? DefaultNameColor : Color::kGrey);
        // The profession and the sex are positions in the tables of Constants, so both must lie
        // within those tables.
        ShowColumn(*roleProf, Constants::ProfNames[profession], DefaultProfColor);
        ShowColumn(*roleLev, level, DefaultLevColor);
        ShowColumn(*roleSex, Constants::SEX_NAMES[sex], DefaultSexColor);
    }
    // An offline role gets grey in place of the given colour. Text and colour are both set on each
    // call, so a row that changes to another role keeps nothing of the previous one in this
    // column.
    void ShowColumn(Label& label, const std::string& text, const Color& color) const {
        label.SetText(text);
        label.SetColor(online ? color : Color::kGrey);
    }
    // An empty result means that the row has no menu, and OnPointerClick then ignores the click.
    // FoeListItem and BlackListItem keep this default.
    virtual std::vector<std::string> MenuNames() const { return {}; }

    // Zero until the first ShowRole. Subclasses read it too: the buttons of BlackListItem send it.
    int32_t roleId = 0;

private:
    DECLARED(RelationRow);

    void OnPointerClick(const PointerEvent& event) override {
        if (MenuNames().empty()) return;
        GameUI::Instance()->menuPopup->Show(MenuNames(), &OnRelationMenuClicked, roleId, event.position);
    }

    Ref<PooledNameLabel> roleName;
    Ref<Label> roleProf, roleLev, roleSex;
    bool online = false;
};

COMPONENT(RelationRow, ScrollItemsViewItem) {
    FIELD(roleName, roleProf, roleLev, roleSex);
}

class FriendListItem : public RelationRow {
protected:
    void OnItemSourceChanged() override {
        // The type must be that of the elements in the list that the row belongs to; the other
        // rows follow the same rule with their own types.
        const auto& data = *Item<social::tagFriendInfo>();
        ShowRole(data.dwFriendID, data.bOnline, data.eClassType, std::to_string(data.nLevel), data.bySex);
        ShowColumn(*rfrival, std::to_string(data.dwFriVal), DefaultFrivalColor);
    }

private:
    DECLARED(FriendListItem);

    std::vector<std::string> MenuNames() const override { return {"查看", "组队", "私聊", "拉黑"}; }

    Ref<Label> rfrival;
};

COMPONENT(FriendListItem, RelationRow) {
    FIELD(rfrival);
}

class CoupleListItem : public FriendListItem {
    DECLARED(CoupleListItem);

    void OnItemSourceChanged() override {
        // The base call must come first, because it stores the online state that ShowColumn needs
        // to colour the relation.
        FriendListItem::OnItemSourceChanged();
        ShowColumn(*roleRel, REL_NAMES[Item<social::tagFriendInfo>()->bySex], DefaultMentorShipColor);
    }
    std::vector<std::string> MenuNames() const override { return {"查看", "组队", "私聊", "踢出"}; }

    Ref<Label> roleRel;
};

COMPONENT(CoupleListItem, FriendListItem) {
    FIELD(roleRel);
}

class FoeListItem : public RelationRow {
    DECLARED(FoeListItem);

    void OnItemSourceChanged() override {
        const auto& data = *Item<social::tagEnemyInfo>();
        // The level passes through RealmName here, while the other rows show it as a plain number.
        ShowRole(data.dwEnemyID, data.bOnline, data.eClassType, RealmName(data.nLevel), data.bySex);
        ShowColumn(*killedTimes, std::to_string(data.killNum), DefaultKilledTimesColor);
        ShowColumn(*beKilledTimes, std::to_string(data.beKillNum), DefaultBeKilledTimesColor);
    }

    Ref<Label> killedTimes, beKilledTimes;
};

COMPONENT(FoeListItem, RelationRow) {
    FIELD(killedTimes, beKilledTimes);
}

class BlackListItem : public RelationRow {
    DECLARED(BlackListItem);

    void OnItemSourceChanged() override {
        const auto& data = *Item<social::tagBlackInfo>();
        ShowRole(data.dwBlackID, data.bOnline, data.eClassType, std::to_string(data.nLevel), data.bySex);
    }
    // Both buttons act on the role last given to ShowRole. They send a request and leave the row
    // as it is.
    void OnAttentionClicked() { NetManager::Send(social::NET_SIC_role_make_friend{roleId}); }
    void OnRemoveClicked() { NetManager::Send(social::NET_SIC_delete_black_list{roleId}); }
};

COMPONENT(BlackListItem, RelationRow) {
    HANDLER(OnAttentionClicked, OnRemoveClicked);
}

class MentorListItem : public RelationRow {
    DECLARED(MentorListItem);

    void OnItemSourceChanged() override {
        const auto& data = *Item<master::tagMPMember>();
        ShowRole(data.dw_role_id, data.bOnline, data.eClass, std::to_string(data.byLevel), data.bySex);
        ShowColumn(*roleRel, REL_NAME[data.eMemberType], DefaultMentorShipColor);
    }
    std::vector<std::string> MenuNames() const override { return {"查看", "组队", "私聊"}; }

    Ref<Label> roleRel;
};

COMPONENT(MentorListItem, RelationRow) {
    FIELD(roleRel);
}

class BrotherListItem : public RelationRow {
    DECLARED(BrotherListItem);

    void OnItemSourceChanged() override {
        const auto& data = *Item<social::SBrotherMemberSync>();
        // The online state comes from the friend list and not from the brother's record. A row is
        // therefore redrawn correctly only if it is also refreshed after a change of the friend
        // list, which BrotherPage takes care of.
        ShowRole(data.dwRoleId, Cache<FriendRegion>().IsOnlineFriend(data.dwRoleId), data.byClass,
                 std::to_string(data.nLevel), data.bySex);
        ShowColumn(*brotherDesc, Cache<BrotherRegion>().GetOtherBrotherDesc(data.byPos, data.bySex),
                   DefaultBrotherDescColor);
        ShowColumn(*brotherhood, std::to_string(data.nBrotherhood), DefaultBrotherhoodColor);
    }
    std::vector<std::string> MenuNames() const override { return {"查看", "组队", "私聊", "踢出"}; }

    Ref<Label> brotherDesc, brotherhood;
};

COMPONENT(BrotherListItem, RelationRow) {
    FIELD(brotherDesc, brotherhood);
}

}  // namespace tyrsk
