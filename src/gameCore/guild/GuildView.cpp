// The window of the player's guild, and its first page.

#include "Zevrin.CoreModule/Events.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/TabView.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/guild/GuildPage.h"
#include "gameCore/items/BatchOperationConfirmView.h"
#include "gameCore/items/picker/ItemSelectView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/PooledNameLabel.h"
#include "gameCore/ui/dialogs/MenuPopup.h"
#include "gameCore/ui/dialogs/Waitting.h"

namespace tyrsk {
namespace {

constexpr char kWaitGuild[] = "#guild";

}  // namespace

class GuildView : public GameView, public GuildMgr::Listener {
    DECLARED(GuildView);

    enum Tab {
        GuildTabMain,
        GuildTabMember,
        GuildTabRecruit,
        GuildTabDiplomacy,
        GuildTabWare,
        GuildTabTalent,
        GuildTabLibrary,
        GuildZhudi,
        GuildTabEnd
    };

    void OnCreate() override {
        ListenOnlyWhileShown();
        GuildMgr::Instance().AddListener(this);
    }

    bool OnBeforeOpen(const Any&) override {
        if (IsGuild(GuildMgr::Instance().GetGuildId())) return true;
        if (Cache<RoleRegion>().hadGuild()) {
            Waitting::ForAnswer(kWaitGuild, {this, [] {}});
            GuildMgr::Instance().SendInitLocalGuild();  // the reply to the request after the last map load may be lost
        } else {
            GameUI::Open("GuildListView");
        }
        return false;
    }

    void OnEnable() override {
        GameView::OnEnable();
        if (!IsGuild(GuildMgr::Instance().GetGuildId())) return;  // OnBeforeOpen, which may refuse, runs later
        GuildMgr::SendGetLocalGuild();
        Redraw();
    }

    /// Also closes the dialogs that this window has opened, because their answers need a guild, and the player may have
    /// left it.
    void OnClosed() override {
        const auto ui = GameUI::Instance();
        MessageBox::Close(GuildPage::kQuestionId);
        GameUI::Close<ItemSelectView>();
        ui->GetConfirmBox<BatchOperationConfirmView>()->Close();
        ui->menuPopup->Hide();
    }

    void OnSelectTabTypeChanged() {
        Redraw();
        if (GuildPage* page = ShownPage()) page->Request();
    }

    void UpdateGuildData() override { RedrawSoon(); }

    void Redraw() override {
        const GuildMgr& manager = GuildMgr::Instance();
        const sGuildDesc& guild = manager.GetLocalGuild();
        if (!IsGuild(guild.id)) return;
        guildName->ShowName(guild.id);
        memberCount->SetText(Format("{0}/{1}", guild.cur_member, guild.max_member));
        onlineCount->SetText(std::to_string(manager.GetMemberOnlineNum() + guild.bSystem));
        guildInfo->SetActive(tabHeads->SelectedIndex() != GuildTabWare);
        if (GuildPage* page = ShownPage()) page->Redraw();
    }

    GuildPage* ShownPage() const {
        const TabItem* tab = tabHeads->SelectedItem();
        return tab ? tab->GetAttachBody()->Get<GuildPage>() : nullptr;
    }

    Ref<TabView> tabHeads;
    Ref<Node> guildInfo;
    Ref<PooledNameLabel> guildName;
    Ref<Label> memberCount, onlineCount;
};

COMPONENT(GuildView, GameView) {
    FIELD(tabHeads, guildInfo, guildName, memberCount, onlineCount);
    HANDLER(OnSelectTabTypeChanged);
}

ON(GuildWindowWanted) {
    GameUI::Open("GuildView");
}

ON(GuildDescribed) {
    if (!Waitting::IsPending(kWaitGuild)) return;
    Waitting::End(kWaitGuild);
    if (IsGuild(GuildMgr::Instance().GetGuildId())) GameUI::Open("GuildView");
}

ON(GuildLost) {
    Waitting::End(kWaitGuild);
    GameUI::Close<GuildView>();
}

COMPONENT(GuildPage, Redrawable) {}

class GuildMainPage : public GuildPage {
    DECLARED(GuildMainPage);

    void Redraw() override { UpdateMainData(); }

    void UpdateMainData() {
        const sGuildDesc& guild = Guild();
        notice->SetText(guild.boradcast.empty() ? StringConfig::GetValue("E_Guild_1010") : guild.boradcast);
        level->SetText(Format("{0}级", guild.cur_level));
        position->SetText(Manager().GetRealPosString(PlayerPosition()));
        const bool hasNextLevel = guild.needMoney > 0;
        money->SetText(Format("{0}/{1}", guild.money, hasNextLevel ? std::to_string(guild.needMoney) : "—"));
        const bool leads = PlayerPosition() == Constants::EGMP_BangZhu;
        btnUpgrade->SetActive(leads && hasNextLevel);
        btnDissolve->SetActive(leads);
        btnEditor->SetActive(IsLeaderOrDeputy());
        btnExit->SetActive(!leads);
    }

    void OnLevelUpClicked() { AskFor<GuildMgr::SendLevelUp>("E_Guild_1005"); }
    void OnDismissClicked() { AskFor<GuildMgr::SendDismissGuild>("E_Guild_1006"); }
    void OnLeaveClicked() { AskFor<GuildMgr::SendLeaveGuild>("E_Guild_1007"); }
    void OnChangeTenetClicked() { GameUI::Open("GuildTenetEditView"); }
    void OnJobEditClicked() { GameUI::Open("GuildJobEditView"); }
    void OnRuleSetClicked() { GameUI::Open("GuildRuleSetView"); }

    template <void (*Send)()>
    void AskFor(std::string_view key) {
        Ask(StringConfig::GetFormatValue(key, Guild().needMoney), [] { Send(); });
    }

    Ref<Label> notice, level, position, money;
    Ref<Node> btnUpgrade, btnEditor, btnDissolve, btnExit;
};

COMPONENT(GuildMainPage, GuildPage) {
    FIELD(notice, level, position, money, btnUpgrade, btnEditor, btnDissolve, btnExit);
    HANDLER(OnLevelUpClicked, OnDismissClicked, OnLeaveClicked, OnChangeTenetClicked, OnJobEditClicked,
            OnRuleSetClicked);
}

}  // namespace tyrsk
