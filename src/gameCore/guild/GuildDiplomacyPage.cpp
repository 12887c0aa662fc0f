#include <algorithm>

#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/text/RichText.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/net/ServerTime.h"
#include "gameBase/tools/StringTools.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/guild/GuildPage.h"
#include "gameCore/guild/GuildTexts.h"
#include "gameCore/ui/PooledNameLabel.h"

namespace tyrsk {
namespace {

bool SortDiplomacy(const GuildInfo& a, const GuildInfo& b) {
    return std::tie(a.diplomacy, a.level, a.memberCount) > std::tie(b.diplomacy, b.level, b.memberCount);
}

/// The remaining seconds of a war or league, which began on the packed date `began` and lasts `duration` seconds.
float SecondsLeftOf(int32_t began, int32_t duration) {
    return began ? float(duration + ToLong(ServerTime::Instance().TimeLeft(began).TotalSeconds())) : 0;
}

std::string QuestionAbout(int32_t guildId, std::string_view key) {
    const std::string* name = DataPool::Instance().RequestGuildName(guildId);
    return StringTools::ReplaceAll(StringConfig::GetValue(key), "*",
                                   name ? AsWritten(*name) : PooledNameLabel::kUnknown);
}

}  // namespace

class GuildDiplomacyRow : public ScrollItemsViewItem {
    DECLARED(GuildDiplomacyRow);

    void OnItemSourceChanged() override {
        const GuildInfo& other = *Item<GuildInfo>();
        guildName->ShowName(other.id);
        ShowRoleOrNpcName(*leaderName, other.dwLearderId, other.isSystem);
        members->SetText(Format("{0}/{1}", other.memberCount, other.maxMemberCount));
        level->SetText(std::to_string(other.level));
        state->SetText(GuildMgr::GetDiplomacyString(other.diplomacy));
        state->SetActive(other.diplomacy != Constants::EGDS_request);
        answers->SetActive(other.diplomacy == Constants::EGDS_request);
    }

    void OnAgreeLeagueClicked() { GuildMgr::SendReplyLeague(Item<GuildInfo>()->id, true); }
    void OnRefuseLeagueClicked() { GuildMgr::SendReplyLeague(Item<GuildInfo>()->id, false); }

    Ref<PooledNameLabel> guildName, leaderName;
    Ref<Label> members, level, state;
    Ref<Node> answers;
};

COMPONENT(GuildDiplomacyRow, ScrollItemsViewItem) {
    FIELD(guildName, leaderName, members, level, state, answers);
    HANDLER(OnAgreeLeagueClicked, OnRefuseLeagueClicked);
}

class GuildDiplomacyPage : public GuildPage {
    DECLARED(GuildDiplomacyPage);

    void OnCreate() override {
        for (const auto& clock : {warTime, leagueTime}) clock->onFinished = {this, [this] { UpdateDiplomacyBtn(); }};
    }

    void Request() override { Manager().SendGetAllGuild(); }
    void Redraw() override { UpdateDiplomacyData(); }

    void UpdateDiplomacyData() {
        std::vector<GuildInfo> others;
        for (const auto& info : Manager().GetGuildList()) {
            if (info->id != Guild().id) others.push_back(*info);
        }
        std::ranges::stable_sort(others, SortDiplomacy);
        // Keep the same guild selected at its new index, because the buttons act on it.
        const auto selected = std::ranges::find(others, Selected() ? Selected()->id : 0, &GuildInfo::id);
        const int index = selected != others.end() ? int(selected - others.begin()) : others.empty() ? -1 : 0;
        diplomacyList->SetItems(others);
        diplomacyList->SetSelectedIndex(index);
    }

    void UpdateDiplomacyBtn() {
        const GuildInfo* other = IsLeaderOrDeputy() ? Selected() : nullptr;
        const auto is = [&](uint8_t state) { return other && other->diplomacy == state; };
        btnWar->SetActive(other != nullptr);
        btnRelieve->SetActive(is(Constants::EGDS_league));
        btnCancel->SetActive(is(Constants::EGDS_apply));
        btnLeague->SetActive(other && !is(Constants::EGDS_league) && !is(Constants::EGDS_apply));

        const float leagueLeft =
            is(Constants::EGDS_league) ? SecondsLeftOf(Guild().dwLeagueTime, Constants::GuildLeagueTime) : 0;
        leagueClock->SetActive(leagueLeft > 0);
        leagueTime->SetLastTime(leagueLeft);

        const int32_t* warBegan = is(Constants::EGDS_war) ? Guild().mapWarGuild.Find(other->id) : nullptr;
        const float warLeft = warBegan ? SecondsLeftOf(*warBegan, Constants::GuildWarTime) : 0;
        warClock->SetActive(warLeft > 0);
        warTime->SetLastTime(warLeft);
    }

    void OnDeclareWarClicked() {
        if (!Selected()) return;
        const int32_t id = Selected()->id;
        Ask(QuestionAbout(id, "E_Guild_1032"), [id] { GuildMgr::SendDeclareWar(id); });
    }

    void OnInviteLeagueClicked() {
        if (!Selected()) return;
        const int32_t id = Selected()->id;
        Ask(QuestionAbout(id, "E_Guild_1031"), [id] { GuildMgr::SendInviteLeague(id, true); });
    }

    void OnCancelLeagueClicked() {
        if (Selected()) GuildMgr::SendInviteLeague(Selected()->id, false);
    }

    /// One message has two effects: it ends the league with an ally, and withdraws an offer to any other guild.
    void OnRelieveLeagueClicked() { OnCancelLeagueClicked(); }

    const GuildInfo* Selected() const { return diplomacyList->SelectedItem<GuildInfo>(); }

    Ref<CustomListView> diplomacyList;
    Ref<Node> btnWar, btnLeague, btnCancel, btnRelieve, warClock, leagueClock;
    Ref<Countdown> warTime, leagueTime;
};

COMPONENT(GuildDiplomacyPage, GuildPage) {
    FIELD(diplomacyList, btnWar, btnLeague, btnCancel, btnRelieve, warClock, leagueClock, warTime, leagueTime);
    HANDLER(UpdateDiplomacyBtn, OnDeclareWarClicked, OnInviteLeagueClicked, OnCancelLeagueClicked,
            OnRelieveLeagueClicked);
}

}  // namespace tyrsk
