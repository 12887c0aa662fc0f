// The player's own team: as cards in a window, and as rows on the HUD.

#include <algorithm>
#include <optional>

#include "engine/scene/Declare.h"
#include "engine/text/RichText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/character/figures/RoleUILoader.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/RealmName.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/TeamRegion.h"
#include "gameCore/social/RoleNameLabel.h"
#include "gameCore/social/team/CreateTeam.h"
#include "gameCore/ui/CloseUnless.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/dialogs/AskToConfirm.h"
#include "gameCore/ui/dialogs/MenuPopup.h"
#include "gameProtocal/tyrsk/RoleRecords.h"
#include "gameProtocal/tyrsk/social/Relations.h"
#include "gameProtocal/tyrsk/team/Membership.h"

namespace tyrsk {
namespace {

using MemberState = team::NET_SIS_role_state_to_team;

/// Returns nothing while the member's record has not arrived. The player's own state comes from the player's role
/// record.
std::optional<MemberState> FindMemberState(int32_t roleId) {
    const RoleRegion& player = Cache<RoleRegion>();
    if (roleId != player.playerRoleId()) {
        const auto* record = Cache<TeamRegion>().TeamMembersDetail.Find(roleId);
        // The first dereference reaches the entry in the map, the second the record behind it. The
        // result holds a copy, so callers do not depend on the entry staying in the map.
        return record ? std::optional(**record) : std::nullopt;
    }
    const auto own = player.PlayerBaseRoleData();
    // Gives the same answer as for a member whose record is missing, so callers need no special
    // case for the player.
    if (!own) return std::nullopt;
    // Health and mana come from the player's attributes and are read at this moment. A view that
    // shows them has to ask again after a change, as TeamSidePanel does. The player counts as
    // online without a check.
    return MemberState{.dw_role_id = roleId,
                       .eClassEx = static_cast<uint8_t>(player.playerRoleProf()),
                       .bySex = own->bySex,
                       .nLevel = own->nLevel,
                       .nMaxHP = player.GetAttValue(ActorAttrType::MaxHP),
                       .nHP = player.GetAttValue(ActorAttrType::HP),
                       .nMaxMP = player.GetAttValue(ActorAttrType::MaxMP),
                       .nMP = player.GetAttValue(ActorAttrType::MP),
                       .b_online = true,
                       .nAppearance = own->nAppearance};
}

/// `context` is the role's id, because the card or row may show another role when the player chooses.
void OnMemberMenuClicked(int, const std::string& entry, const Any& context) {
    const auto roleId = context.As<int32_t>();
    // The texts must equal those in ShowMemberMenu, since an entry that matches no branch does
    // nothing.
    if (entry == "转移队长") NetManager::Send(team::NET_SIC_change_leader{roleId});
    if (entry == "踢出队伍") NetManager::Send(team::NET_SIC_kick_member{roleId});
    if (entry == "查看玩家") GameUI::Instance()->TryOpenOtherRoleView(roleId);
    if (entry == "加为好友") NetManager::Send(social::NET_SIC_role_make_friend{roleId});
    if (entry == "私聊玩家") Raise(WhisperWanted{roleId});
    // Leaves at once, whereas the button in TeamView asks first.
    if (entry == "退出队伍") NetManager::Send(team::NET_SIC_leave_team{});
}

void ShowMemberMenu(int32_t roleId, Vec2 screenPoint) {
    // Static, so the lists are built once and a reference to one of them stays valid after this
    // function returns.
    static const std::vector<std::string> MenuNames{"转移队长", "踢出队伍", "查看玩家", "加为好友", "私聊玩家"},
        MenuNames2{"查看玩家", "加为好友", "私聊玩家"}, MenuNames3{"退出队伍"};
    const int32_t player = Cache<RoleRegion>().playerRoleId();
    // The test for the player's own id must come first, or a leader would get the entry to kick
    // himself. If 7 leads and is the player, a click on 7 offers only leaving and a click on 9
    // offers all five entries. If 9 is the player, a click on 7 offers the last three.
    const auto& entries = roleId == player                                     ? MenuNames3
                          : Cache<TeamRegion>().playerTeamLeaderId() == player ? MenuNames
                                                                               : MenuNames2;
    MenuPopup* menu = GameUI::Instance()->menuPopup.Get();
    menu->Show(entries, &OnMemberMenuClicked, roleId, screenPoint);
    // Closes the menu once the role is no longer in the team, so that no choice is made about a
    // former member. The rule holds the id and not the card or row, which may change to another
    // role meanwhile.
    CloseUnless(menu, [roleId] { return Cache<TeamRegion>().FindTeamMemberIndex(roleId) >= 0; });
}

}  // namespace

/// The card of one member in the window.
class TeamMemberItem : public Component, public ClickHandler {
public:
    // An id of 0 stands for a free place, a positive id for a member. It must be called again when
    // the member's record changes, because the card does not listen to any region itself.
    void SetId(int32_t id) {
        memberRoleId = id;
        RefreshUI();
    }

private:
    DECLARED(TeamMemberItem);
    /// Role id, sex and appearance.
    using Look = std::tuple<int32_t, uint8_t, std::array<int16_t, 9>>;

    void RefreshUI() {
        // There are three outcomes. A free place hides the panel and shows the invitation button.
        // A member with a record shows the panel. A member whose record has not arrived shows
        // neither, and stays so until the next SetId.
        const auto member = memberRoleId > 0 ? FindMemberState(memberRoleId) : std::nullopt;
        panel->SetActive(member.has_value());
        btnInvitation->SetActive(memberRoleId == 0);
        // The contents keep their old values here, which is harmless to the display because the
        // panel is hidden.
        if (!member) return;
        roleIcon->SetIconId(Constants::PLAYER_HEAD_ICON[member->eClassEx][member->bySex]);
        // The player's own name is at hand and is shown directly; for others the label gets the
        // id.
        IsPlayer() ? roleName->ShowText(AsWritten(Cache<RoleRegion>().playerRoleName())) : roleName->Show(memberRoleId);
        roleProf->SetState(member->eClassEx);
        roleLev->SetText(RealmName(member->nLevel));
        offlineShow->SetActive(!member->b_online);
        InitRoleFigure({memberRoleId, member->bySex, member->nAppearance});
    }

    /// Shows the figure. Does nothing if `look` has not changed, because a new figure would restart the animation.
    void InitRoleFigure(const Look& look) {
        // The exchange stores the new look and returns the old one, so comparing and remembering
        // are one step. The id is part of the look, so another role with the same sex and
        // appearance still counts as a change.
        if (std::exchange(shownLook, look) == look) return;
        const auto& [id, sex, appearance] = look;
        roleFigure->SetRoleData(nullptr);
        roleFigure->SetRoleData(
            std::make_shared<BaseRoleSync>(BaseRoleSync{.dwId = id, .bySex = sex, .nAppearance = appearance}));
        roleFigure->PlayAni("act_idle", true);
    }

    bool IsPlayer() const { return memberRoleId == Cache<RoleRegion>().playerRoleId(); }
    void OnInvitationClicked() { GameUI::Instance()->OpenConfirmBox("TeamInvitationView"); }
    void OnPointerClick(const PointerEvent& event) override {
        // The player's own card opens no menu, because the window has a button for leaving. The
        // HUD has no such button, so there the player's row does open one.
        if (memberRoleId > 0 && !IsPlayer()) ShowMemberMenu(memberRoleId, event.position);
    }

    Ref<Node> panel, btnInvitation, offlineShow;
    Ref<IconImage> roleIcon;
    Ref<RoleNameLabel> roleName;
    Ref<Label> roleLev;
    Ref<StateImage> roleProf;
    Ref<RoleUILoader> roleFigure;
    int32_t memberRoleId = 0;
    // Starts with id 0. A card builds a figure only for a positive id, so the first member always
    // differs from this value.
    Look shownLook;
};

COMPONENT(TeamMemberItem, Component) {
    FIELD(panel, btnInvitation, offlineShow, roleIcon, roleName, roleLev, roleProf, roleFigure);
    HANDLER(OnInvitationClicked);
}

class TeamView : public GameView, public TeamRegion::TeamListener {
    DECLARED(TeamView);
    static constexpr int kLeaveQuestion = 13;

    void OnCreate() override {
        // Changes made while the window is closed do not reach it, so OnOpend has to refresh
        // everything.
        ListenOnlyWhileShown();
        Cache<TeamRegion>().AddTeamListener(this);
    }
    void OnOpend() override {
        // Must be reset at each opening. A value of true left from an earlier team would make the
        // first RefreshUI close the window while the new team's data is still on its way.
        hadTeam = false;
        showMemberPageIdx = 0;
        RefreshUI();
    }
    // The answer to the question acts on this window, so the question must not outlast it. The
    // number given to AskToConfirm tells which box to close.
    void OnClosed() override { MessageBox::Close(kLeaveQuestion); }
    void OnTeamMemberChanged() override { RefreshUI(); }

    /// Closes the window when the player loses the team. A window without a team stays open at first, because the data
    /// of a new team arrives later.
    void RefreshUI() {
        const bool hasTeam = Cache<RoleRegion>().playerTeamId() != 0;
        // Only the step from a team to no team closes the window. No team before and none now
        // continues, as does each case with a team now. The exchange also stores the state for the
        // next call.
        if (std::exchange(hadTeam, hasTeam) && !hasTeam) return Close();
        const std::vector<int32_t>& slots = Cache<TeamRegion>().TeamMembers();
        // Subtracting one keeps a full page from adding an empty one. With 5 cards, 5 slots give
        // index 0 and 6 slots give index 1.
        const int maxPageIndex = int((slots.size() - 1) / teamMembers.size());
        // Keeps the page valid after TurnPage, which does not check its result, and after the team
        // has shrunk while its last page was shown.
        showMemberPageIdx = std::clamp(showMemberPageIdx, 0, maxPageIndex);
        for (size_t slot = showMemberPageIdx * teamMembers.size(); const auto& card : teamMembers) {
            // With 5 cards and 7 slots, the page with index 1 starts at slot 5: two cards show
            // slots 5 and 6, and the other three are hidden. Hidden cards get id 0, so they do not
            // hold on to a former member.
            card->SetActive(slot < slots.size());
            card->SetId(slot < slots.size() ? slots[slot] : 0);
            ++slot;
        }
        // Each button is shown only if there is a page in its direction.
        btnPageUp->SetActive(showMemberPageIdx > 0);
        btnPageDown->SetActive(showMemberPageIdx < maxPageIndex);
        teamMembersCount->SetText(
            Format("队伍人数({0}/{1})", Cache<TeamRegion>().TeamMemberCount(), GAMECFG::Instance().teamMemberMaxNum));
    }

    void TurnPage(int by) {
        // May go out of range for a moment; RefreshUI clamps it before use.
        showMemberPageIdx += by;
        RefreshUI();
    }
    void OnTeamMembersPageUp() { TurnPage(-1); }
    void OnTeamMembersPageDown() { TurnPage(1); }
    void OnOpenAcceptListClicked() { OpenConfirmBox("TeamAcceptView"); }
    void OnOpenBroadcastTeamClicked() { OpenConfirmBox("TeamBroadcastView"); }
    void OnLeaveTeamClicked() {
        const auto leave = [this] {
            // The window closes without waiting for the server's answer.
            NetManager::Send(team::NET_SIC_leave_team{});
            Close();
        };
        AskToConfirm(StringConfig::GetValue("E_Client_302"), this, leave, kLeaveQuestion);
    }

    std::vector<Ref<TeamMemberItem>> teamMembers;
    Ref<Node> btnPageUp, btnPageDown;
    Ref<Label> teamMembersCount;
    int showMemberPageIdx = 0;
    bool hadTeam = false;
};

COMPONENT(TeamView, GameView) {
    FIELD(teamMembers, btnPageUp, btnPageDown, teamMembersCount);
    HANDLER(OnTeamMembersPageUp, OnTeamMembersPageDown, OnOpenAcceptListClicked, OnOpenBroadcastTeamClicked,
            OnLeaveTeamClicked);
}

/// A row of the HUD's list. Its item is a role id.
class TeamSideListItem : public ScrollItemsViewItem, public ClickHandler {
    DECLARED(TeamSideListItem);

    void OnItemSourceChanged() override {
        // The item holds nothing but the id. It is kept for clicks, and RefreshUI looks up the
        // rest.
        memberRoleId = *Item<int32_t>();
        RefreshUI();
    }

    void RefreshUI() {
        const auto found = FindMemberState(memberRoleId);
        // While the record is missing, the row is drawn from a default state that is marked
        // online, so that it does not look like an offline member. The card in the window hides
        // its panel in this case, but the row stays visible with the name.
        const MemberState member = found.value_or(MemberState{.b_online = true});

        headIcon->SetIconId(Constants::PLAYER_HEAD_ICON[member.eClassEx][member.bySex]);
        const bool own = memberRoleId == Cache<RoleRegion>().playerRoleId();
        own ? roleName->ShowText(Format("{0}(自己)", AsWritten(Cache<RoleRegion>().playerRoleName())))
            : roleName->Show(memberRoleId);
        // Tests the found record and not the default state, so an unknown level stays blank
        // instead of appearing as a number.
        roleLevel->SetText(found ? Format("Lv.{0}", member.nLevel) : "");
        ShowBar(*hpBar, *hpBarTextInfo, member.nHP, member.nMaxHP);
        ShowBar(*mpBar, *mpBarTextInfo, member.nMP, member.nMaxMP);
        ShowOffline(!member.b_online);
    }

    static void ShowBar(Image& bar, Label& text, int32_t value, int32_t most) {
        text.SetText(Format("{0}/{1}", value, most));
        // A maximum of 0, as with missing data, gives an empty bar and avoids a division by zero.
        // The casts keep the fraction: 30 of 120 fills 0.25, while integer division would give 0.
        bar.SetFillAmount(most > 0 ? float(value) / float(most) : 0);
    }

    void ShowOffline(bool offline) {
        const Color tint = offline ? Color::kGrey : Color::kWhite;
        offlineShow->SetActive(offline);
        headIcon->SetImageColor(tint);
        // The tint is multiplied with the stored colour and not with the bar's present one. White
        // leaves the stored colour unchanged, so a member who returns gets it back, and repeated
        // grey does not darken the bar further.
        hpBar->SetColor(hpColor * tint);
        mpBar->SetColor(mpColor * tint);
        for (Label* label : {&roleName->Text(), roleLevel.Get(), hpBarTextInfo.Get(), mpBarTextInfo.Get()}) {
            label->SetColor(tint);
        }
    }

    void OnPointerClick(const PointerEvent& event) override {
        // The player's own row is included, and ShowMemberMenu then offers leaving the team.
        if (memberRoleId != 0) ShowMemberMenu(memberRoleId, event.position);
    }

    Ref<IconImage> headIcon;
    Ref<RoleNameLabel> roleName;
    Ref<Label> roleLevel, hpBarTextInfo, mpBarTextInfo;
    Ref<Image> hpBar, mpBar;
    /// The colours of the bars while the member is online.
    Color hpColor, mpColor;
    Ref<Node> offlineShow;
    int32_t memberRoleId = 0;
};

COMPONENT(TeamSideListItem, ScrollItemsViewItem) {
    FIELD(headIcon, roleName, roleLevel, hpBarTextInfo, mpBarTextInfo, hpBar, mpBar, hpColor, mpColor, offlineShow);
}

/// The HUD's list of team members. If the HUD has too little space for all rows, the list scrolls. It is never higher
/// than its rows, because empty space would block clicks on the map.
class TeamSideListView : public Component {
public:
    void SetTeamListData(const std::vector<int32_t>& members) {
        teamList->SetItems(members);
        // Must be set before FitRows, which reads it. It is also kept for later resizes, which
        // bring no new list.
        memberCount = int(members.size());
        FitRows();
    }

private:
    DECLARED(TeamSideListView);

    void OnCreate() override {
        // Listens to the parent's box, because that is the available space. FitRows changes the
        // limit of the list's own box, so following that one would mean reacting to its own
        // result.
        Box::Of(GetNode()->Parent())->onResized.Add(this, [this] { FitRows(); });
    }

    /// Limits the list's height to the rows that fit completely.
    void FitRows() {
        Box& box = *Box::Of(GetNode());
        // Rows have one gap fewer than their number, so adding one gap to the height lets each row
        // count as height plus gap. With a parent of 210, rows of 50 and gaps of 5, 215 / 55 gives
        // 3 whole rows; a fourth would need 215.
        const int fitting = int((box.ParentBox()->Height() + rowGap) / (rowHeight + rowGap));
        // One row remains even if the space is too small for it, and there are never more rows
        // than members. The inner maximum keeps the upper bound at 1 before the first list
        // arrives, because std::clamp needs an upper bound that is not below the lower.
        const int rows = std::clamp(fitting, 1, std::max(memberCount, 1));
        // Takes off the gap after the last row: 3 rows of 50 with gaps of 5 give 3 * 55 - 5 = 160.
        // The limit on the width stays as it was.
        box.SetMaxSize({box.MaxSize().x, float(rows) * (rowHeight + rowGap) - rowGap});
    }

    Ref<CustomListView> teamList;
    // This height and the gap below must equal the real measures of the rows in the list, or
    // FitRows cuts a row or leaves empty space. Their sum must not be 0, because FitRows divides
    // by it.
    float rowHeight = 0;
    float rowGap = 0;
    int memberCount = 0;
};

COMPONENT(TeamSideListView, Component) {
    FIELD(teamList, rowHeight, rowGap);
}

class TeamSidePanel : public Component, public TeamRegion::TeamListener, public RoleRegion::RoleDataListener {
    DECLARED(TeamSidePanel);

    void OnCreate() override {
        // A hidden panel misses events of both regions, and OnEnable catches up by rebuilding it.
        ListenOnlyWhileShown();
        Cache<TeamRegion>().AddTeamListener(this);
        Cache<RoleRegion>().AddRoleDataListener(this);
    }
    void OnEnable() override { RefreshPanel(); }
    void OnTeamMemberChanged() override { RefreshPanel(); }

    // The player's own row
    void OnRoleDataInited(int32_t) override { RefreshPanel(); }
    void OnRoleLevelChanged(int32_t dwId) override {
        // Only the player's row is drawn from RoleRegion, so changes of other roles there do not
        // affect the panel. The other rows depend on the team's data and follow
        // OnTeamMemberChanged.
        if (dwId == Cache<RoleRegion>().playerRoleId()) RefreshPanel();
    }
    void OnRoleAttChanged(int32_t dwId, int32_t attType, int32_t) override {
        // These are the attributes that the two bars show. A change of another attribute would
        // redraw the list without a visible difference.
        constexpr std::array kBars{ActorAttrType::HP, ActorAttrType::MaxHP, ActorAttrType::MP, ActorAttrType::MaxMP};
        if (dwId == Cache<RoleRegion>().playerRoleId() && std::ranges::count(kBars, ActorAttrType(attType)) > 0)
            RefreshPanel();
    }

    void RefreshPanel() {
        std::vector<int32_t> members;
        // Free places have no positive id and are left out, since a row needs a role. Slots 7, 0
        // and 9 become rows for 7 and 9.
        std::ranges::copy_if(Cache<TeamRegion>().TeamMembers(), std::back_inserter(members),
                             [](int32_t id) { return id > 0; });
        // Shows either the buttons to create or join a team or the list, depending on whether a
        // member is left after the filter.
        teamOperate->SetActive(members.empty());
        teamScrollList->SetActive(!members.empty());
        // An empty team leaves the old rows in the hidden list; the next team replaces them.
        if (!members.empty()) teamSideListView->SetTeamListData(members);
    }

    void OnCreateTeamClick() {
        // Runs when the server agrees, before "TeamView" opens. If the members arrive later,
        // OnTeamMemberChanged draws the panel again.
        CreateTeam(this, [this] { RefreshPanel(); });
    }
    void OnJoinTeamClick() { GameUI::Open("TeamListView"); }

    Ref<Node> teamOperate, teamScrollList;
    Ref<TeamSideListView> teamSideListView;
};

COMPONENT(TeamSidePanel, Component) {
    FIELD(teamOperate, teamScrollList, teamSideListView);
    HANDLER(OnCreateTeamClick, OnJoinTeamClick);
}

}  // namespace tyrsk
