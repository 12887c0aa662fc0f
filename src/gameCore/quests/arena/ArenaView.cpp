/*
 * Shows the arena: the cards of the player and the opponents, the coins, the day's challenges, the
 * cooldown and a log of past challenges. Opening the view requests fresh data and meanwhile draws
 * what is cached; OnArenaListInit draws it again. A card keeps only a role id and looks the role
 * up in ArenaRegion when it draws or acts. Requests that cost something go through SendIfAgreed,
 * which waits for the player's consent. A challenge asks the enclosing view for the cooldown to
 * choose between a direct request and a paid reset.
 */
#include <cmath>

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/text/RichText.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/regions/ArenaRegion.h"
#include "gameCore/data/regions/CoinRegion.h"
#include "gameCore/data/regions/DayCounterRegion.h"
#include "gameCore/quests/arena/ArenaStanding.h"
#include "gameCore/ui/GameCostConfirmBox.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/jjc/Arena.h"

namespace tyrsk {
namespace {

using namespace jjc;

// Fills the values into the question's text and sends the request only if the box answers 1. The
// text and the request are captured by value, because the answer comes after this function has
// returned. Needs an existing GameUI.
template <class Request, class... Values>
void SendIfAgreed(const Request& request, const char* questionKey, const Values&... values) {
    const std::string text = StringConfig::GetFormatValue(questionKey, values...);
    GameUI::Instance()->OpenConfirmBox("GameCostConfirmBox", [text, request](GameConfirmBox* box) {
        auto* costBox = dynamic_cast<GameCostConfirmBox*>(box);
        if (!costBox) return false;
        costBox->Init(text, {}, [request](uint8_t result, bool, const Any&) {
            if (result == 1) NetManager::Send(request);
        });
        costBox->HideRemind();
        return true;
    });
}

}  // namespace

COMPONENT(ArenaStanding, ScrollItemsViewItem) {
    FIELD(txt_memberName, txt_ranking, txt_winningStreak, txt_score, itemIcon);
}

/// The card of the player or of an opponent.
class ArenaMemberItem : public ArenaStanding {
public:
    /// Hides the card when the arena's data has no role with this id.
    void setRoleId(int32_t newRoleId) {
        // Must be stored before Opponent() is called, because that searches by the field and not
        // by the argument.
        roleId = newRoleId;
        const auto state = Cache<ArenaRegion>().RankDetal;
        // Id 0 stands for no role. Without the test for it, an emptied card could match a player
        // record whose id is still 0.
        const bool isPlayer = state && newRoleId != 0 && newRoleId == state->sSelf.dwRoleID;
        const tagJJCTargetRoleInfo* opponent = Opponent();
        SetActive(isPlayer || opponent);
        if (isPlayer) {
            ShowStanding(state->sSelf);
            // Only the player's record supplies this count. With an nPowerCount of 2 the label
            // reads "2/5".
            SetWinAwaken(state->sSelf.nPowerCount, kMaxPowerCount);
        } else if (opponent) {
            ShowStanding(*opponent);
        }
    }

    /// Leaves the label unchanged when either value is -1.
    void SetWinAwaken(int curCount, int maxCount) {
        if (ttx_awaken && curCount != -1 && maxCount != -1) ttx_awaken->SetText(Format("{0}/{1}", curCount, maxCount));
    }

private:
    DECLARED(ArenaMemberItem);
    static constexpr int kMaxPowerCount = 5;

    // Returns null for id 0, without arena data, or when no opponent has the id. The result points
    // into the region's data, so use it at once and do not store it: it is valid only as long as
    // that data is.
    const tagJJCTargetRoleInfo* Opponent() const {
        const auto state = Cache<ArenaRegion>().RankDetal;
        if (!state || roleId == 0) return nullptr;
        const auto found = std::ranges::find(state->sInfo, roleId, &tagJJCTargetRoleInfo::dwRoleID);
        return found != state->sInfo.end() ? &*found : nullptr;
    }

    void OnAwakenBtnClick() {
        SendIfAgreed(NET_C2G_REQUEST_JJC_POWER_UP{}, "E_JJC_TIPS_102", GAMECFG::Instance().arenaAwakenCost,
                     StringConfig::GetValue("Coin", Constants::ECCT_BaiBaoYuanBao));
    }
    void OnChallengeBtnlick();

    /// Only on the player's card.
    Ref<Label> ttx_awaken;
    int32_t roleId = 0;
};

COMPONENT(ArenaMemberItem, ArenaStanding) {
    OPTIONAL(ttx_awaken);
    HANDLER(OnAwakenBtnClick, OnChallengeBtnlick);
}

// One row of the challenge log. A record names only the other role, so the player's name comes
// from the arena data, and bIsAttack decides which of the two goes first. Without a record or
// arena data the row keeps its old texts.
class ArenaRecordItem : public ScrollItemsViewItem {
    DECLARED(ArenaRecordItem);

    void OnItemSourceChanged() override {
        const auto* record = Item<tagJJCRecord>();
        const auto state = Cache<ArenaRegion>().RankDetal;
        if (!record || !state) return;
        const std::string player = NameOf(state->sSelf), other = NameOf(*record);
        txt_name_0->SetText(record->bIsAttack ? player : other);
        txt_name_1->SetText(record->bIsAttack ? other : player);
        // nRank is the rank reached, not a difference, and 0 stands for no change.
        txt_rankChange->SetText(record->nRank == 0 ? "排名无变化"
                                : record->bWinLose ? Format("排名下降到{0}", record->nRank)
                                                   : Format("排名上升到{0}", record->nRank));
    }

    // Takes any type with a szRoleName, because the player's data and the log's records are
    // different types. An empty name gets a placeholder.
    static std::string NameOf(const auto& role) {
        const std::string name = AsWritten(role.szRoleName.Text());
        return name.empty() ? "神秘人" : name;
    }

    /// The names of the challenger and the challenged role.
    Ref<Label> txt_name_0, txt_name_1;
    Ref<Label> txt_rankChange;
};

COMPONENT(ArenaRecordItem, ScrollItemsViewItem) {
    FIELD(txt_name_0, txt_name_1, txt_rankChange);
}

/// The log of the last challenges, in a panel over the arena.
class ArenaRecordView : public Component {
public:
    /// The server always sends five entries. Skips the unused ones, which have no role.
    void Show(std::span<const tagJJCRecord> recordInfo) {
        // AddItem appends, so without clearing first the entries would be repeated each time the
        // log is shown.
        mRecordList->ClearItems();
        for (const tagJJCRecord& record : recordInfo) {
            // Either an id or a name marks an entry as used, so a named role with id 0 is still
            // listed.
            if (record.dwTargetRoleID != 0 || !record.szRoleName.Text().empty()) mRecordList->AddItem(record);
        }
        SetActive(true);
    }
    void Close() { SetActive(false); }

private:
    DECLARED(ArenaRecordView);
    Ref<CustomListView> mRecordList;
};

COMPONENT(ArenaRecordView, Component) {
    FIELD(mRecordList);
    HANDLER(Close);
}

class ArenaView : public GameView, public ArenaRegion::ArenaListener, public CoinRegion::CoinListener {
public:
    /// The remaining cooldown in seconds, rounded up and never negative.
    int CooldownSeconds() const { return int(std::max(std::ceil(cooldownEnd - Time::RealPrecise()), 0.0)); }

    void SetCoin0(const std::string& text) { txt_coin_0->SetText(text); }
    void SetCoin1(const std::string& text) { txt_coin_1->SetText(text); }

    /// Redraws the player's card.
    void OnAwakenResult() {
        const auto state = Cache<ArenaRegion>().RankDetal;
        // The player's card comes first, so the list must not be empty. Without data the id is 0,
        // which hides the card.
        _arenaMemberItems.front()->setRoleId(state ? state->sSelf.dwRoleID : 0);
    }

    /// Redraws the day's count of challenges.
    void OnChangeResult() {
        txt_challenge->SetText(
            std::to_string(Cache<DayCounterRegion>().GetDayClearData(Constants::ERDCT_JJC_PK_COUNT)));
    }

private:
    DECLARED(ArenaView);

    void OnCreate() override {
        Cache<ArenaRegion>().AddArenaListener(this);
        Cache<CoinRegion>().AddCoinListener(this);
    }
    void OnOpend() override {
        NetManager::Send(NET_C2G_REQUEST_JJC_INFO{});
        RefreshView();
    }
    // Otherwise the log would still be open when the arena is next opened.
    void OnClosed() override { arenaRecordView->Close(); }
    void OnArenaListInit() override { RefreshView(); }
    void OnRoleCoinDataInited() override { ShowCoins(); }
    void OnRoleCoinChanged(uint8_t, int64_t) override { ShowCoins(); }

    void OnUpdate() override {
        OnChangeResult();  // the day's counters do not notify listeners
        const int seconds = CooldownSeconds();
        // The exchange stores the new value and returns the old one, so the text is rebuilt only
        // when the number of seconds changes and not on each update. The initial -1 can never
        // equal a cooldown, so the first update always writes the label.
        if (std::exchange(challengeTime, seconds) == seconds) return;
        // Whole days go in front, followed by a dot. If a day is 86400 seconds, 90061 seconds give
        // "1." and then the time text for the remaining 3661.
        const int days = seconds / Countdown::DAY_SECONDS;
        txt_cd->SetText((days > 0 ? Format("{0}.", days) : "") +
                        Countdown::GetShowTimeText(seconds % Countdown::DAY_SECONDS, Countdown::TimeFormat::HMS));
    }

    /// Shows no cards while there is no arena data, for example after a change of server.
    void RefreshView() {
        const auto state = Cache<ArenaRegion>().RankDetal;
        // Starts the cooldown only for new data. A purchase also refreshes the view, but with old data, whose cooldown
        // is already running.
        if (std::exchange(countedState, state) != state)
            cooldownEnd = Time::RealPrecise() + (state ? state->nCDTime : 0);
        ShowCoins();
        OnAwakenResult();
        // Card 0 is the player's, so card i shows opponent i - 1. With three opponents, card 3
        // shows the last one, and later cards get id 0 and hide.
        for (size_t i = 1; i < _arenaMemberItems.size(); ++i)
            _arenaMemberItems[i]->setRoleId(state && i <= state->sInfo.size() ? state->sInfo[i - 1].dwRoleID : 0);
    }

    void ShowCoins() {
        SetCoin0(std::to_string(Cache<CoinRegion>().GetCoinNum(Constants::ECCT_BagSilver)));
        SetCoin1(std::to_string(Cache<CoinRegion>().GetCoinNum(Constants::ECCT_BagDiamond)));
    }

    void OnRankBtnClick() { NetManager::Send(NET_C2G_REQUEST_JJC_RANK{}); }
    void OnChangeBtnClick() {
        SendIfAgreed(NET_C2G_REQUEST_JJC_CHANGE_ENEMY{}, "E_JJC_TIPS_100", GAMECFG::Instance().arenaChangeCost);
    }
    void OnAddBtnClick() {
        // The question shows the day's counter of added challenges and then the cost. The request
        // carries neither.
        SendIfAgreed(NET_C2G_REQUEST_JJC_ADD_PK_COUNT{}, "E_JJC_TIPS_101",
                     int(Cache<DayCounterRegion>().GetDayClearData(Constants::ERDCT_JJC_ADD_PK_COUNT)),
                     GAMECFG::Instance().arenaAddChallengeCost);
    }
    void OnRecordBtnClick() {
        // Does nothing without arena data. The local pointer keeps the records alive while Show
        // goes through them.
        if (const auto state = Cache<ArenaRegion>().RankDetal) arenaRecordView->Show(state->sSelf.sRecord);
    }

    Ref<Label> txt_coin_0, txt_coin_1, txt_challenge, txt_cd;
    Ref<ArenaRecordView> arenaRecordView;
    /// The player's card, followed by the opponents' cards.
    std::vector<Ref<ArenaMemberItem>> _arenaMemberItems;

    // The data that the cooldown was last started from. Holding the pointer keeps that object
    // alive, so new data cannot get the same address and be mistaken for it.
    std::shared_ptr<NET_G2C_SEND_JJC_INFO> countedState;
    // An end time on the clock of Time::RealPrecise, so the remaining time is right however rarely
    // the view updates.
    double cooldownEnd = 0;
    /// The seconds that the label shows.
    int challengeTime = -1;
};

COMPONENT(ArenaView, GameView) {
    FIELD(txt_coin_0, txt_coin_1, txt_challenge, txt_cd, arenaRecordView, _arenaMemberItems);
    HANDLER(OnRankBtnClick, OnChangeBtnClick, OnAddBtnClick, OnRecordBtnClick);
}

// Defined here because it calls a member of ArenaView, which must be a complete type by then.
// Without a cooldown the challenge is sent at once; during one, the player is asked to pay for a
// reset. It does nothing if the card's role is no longer among the opponents.
void ArenaMemberItem::OnChallengeBtnlick() {
    const tagJJCTargetRoleInfo* opponent = Opponent();
    if (!opponent) return;
    if (Enclosing<ArenaView>()->CooldownSeconds() == 0) {
        NetManager::Send(NET_C2G_REQUEST_JJC_PK{.type = 1, .dwTargetRoleID = roleId, .nRank = opponent->nRank});
        return;
    }
    const int32_t cost = GAMECFG::Instance().arenaRefreshChallengeCost;
    // Yuanbao is chosen only when the bound silver cannot cover the whole cost. With a cost of 20,
    // a balance of 19 sets the flag and a balance of 20 does not.
    const bool useYuanbao = Cache<CoinRegion>().GetCoinNum(Constants::ECCT_BagBindSilver) < cost;
    SendIfAgreed(
        NET_C2G_REQUEST_JJC_RESET_PK_CD{.bUseYuanbao = useYuanbao, .dwTargetRoleID = roleId, .nRank = opponent->nRank},
        "E_JJC_TIPS_103", cost, StringConfig::GetValue("Coin", Constants::ECCT_BagDiamond));
}

}  // namespace tyrsk
