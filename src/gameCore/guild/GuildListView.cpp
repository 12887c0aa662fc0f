// The windows for a player without a guild: the list of guilds, the details of one guild, and founding a guild.

#include "Zevrin.CoreModule/Events.h"
#include "Zevrin.CoreModule/Existing.h"
#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/data/guild/GuildMgr.h"
#include "gameCore/guild/GuildTexts.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/PooledNameLabel.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {
namespace {

void ApplyOrWithdraw(const GuildInfo& guild) {
    guild.isStateAskFor ? GuildMgr::SendLeaveGuildRecruit(guild.id) : GuildMgr::SendJoinGuildRecruit(guild.id);
}

}  // namespace

class GuildInfoView : public GameView, public GuildMgr::Listener {
public:
    static void Show(std::shared_ptr<GuildInfo> guild) { GameUI::Open("GuildInfoView", std::move(guild)); }

private:
    DECLARED(GuildInfoView);

    void OnCreate() override {
        ListenOnlyWhileShown();
        GuildMgr::Instance().AddListener(this);
    }

    bool OnBeforeOpen(const Any& param) override {
        const auto* guild = ParamAs<std::shared_ptr<GuildInfo>>(param);
        if (guild) guildInfo = *guild;
        return guild != nullptr;
    }

    void OnOpend() override { RefreshUI(); }
    void UpdateGuildRow(int) override { UpdateGuildList(); }
    void UpdateGuildList() override {
        // A new list has new records, so find this guild's record again.
        if (auto listed = GuildMgr::Instance().FindGuildById(guildInfo->id)) guildInfo = std::move(listed);
        RefreshUI();
    }

    void RefreshUI() {
        textName->ShowName(guildInfo->id);
        ShowRoleOrNpcName(*textLeaderInfo, guildInfo->dwLearderId, guildInfo->isSystem);
        textLevel->SetText(std::to_string(guildInfo->level));
        textType->SetText(Constants::GuildType[guildInfo->byType]);
        textMemberShip->SetText(Format("{0}/{1}", guildInfo->memberCount, guildInfo->maxMemberCount));
        textSymbol->SetText(guildInfo->announcement);
        textCondition->SetText(JoinConditionsText(*guildInfo));
        noCondition->SetActive(textCondition->Text().empty());
        btnApply->SetActive(!guildInfo->isStateAskFor);
        btnCancelApply->SetActive(guildInfo->isStateAskFor);
    }

    void OnBtnApplyClick() {
        ApplyOrWithdraw(Existing(guildInfo));
        Close();
    }

    Ref<PooledNameLabel> textName, textLeaderInfo;
    Ref<Label> textLevel, textType, textMemberShip, textSymbol, textCondition;
    Ref<Node> noCondition, btnApply, btnCancelApply;
    std::shared_ptr<GuildInfo> guildInfo;
};

COMPONENT(GuildInfoView, GameView) {
    FIELD(textName, textLeaderInfo, textLevel, textType, textMemberShip, textSymbol, textCondition);
    FIELD(noCondition, btnApply, btnCancelApply);
    HANDLER(OnBtnApplyClick);
}

class GuildListRow : public ScrollItemsViewItem {
    DECLARED(GuildListRow);

    void OnItemSourceChanged() override {
        const GuildInfo& guild = *Item<GuildInfo>();
        guildName->ShowName(guild.id);
        ShowRoleOrNpcName(*leaderName, guild.dwLearderId, guild.isSystem);
        members->SetText(Format("{0}/{1}", guild.memberCount, guild.maxMemberCount));
        level->SetText(Format("{0}级", guild.level));
        leastLevel->SetText(Format("{0}级", guild.conditionLevel));
        type->SetText(Constants::GuildType[guild.byType]);
        applyCaption->SetText(guild.isStateAskFor ? "撤回" : "申请");
        appliedMark->SetActive(guild.isStateAskFor);
        systemMark->SetActive(guild.isSystem);
    }

    void OnClickItemLook() { GuildInfoView::Show(ItemSource().As<std::shared_ptr<GuildInfo>>()); }
    void OnApplyClicked() { ApplyOrWithdraw(*Item<GuildInfo>()); }

    Ref<PooledNameLabel> guildName, leaderName;
    Ref<Label> members, level, leastLevel, type, applyCaption;
    Ref<Node> appliedMark, systemMark;
};

COMPONENT(GuildListRow, ScrollItemsViewItem) {
    FIELD(guildName, leaderName, members, level, leastLevel, type, applyCaption, appliedMark, systemMark);
    HANDLER(OnClickItemLook, OnApplyClicked);
}

class GuildListView : public GameView, public GuildMgr::Listener {
    DECLARED(GuildListView);

    void OnCreate() override {
        ListenOnlyWhileShown();
        GuildMgr::Instance().AddListener(this);
    }

    void OnOpend() override {
        GuildMgr::Instance().SendGetAllGuild();
        UpdateGuildList();
        _nodeContent->ExpectItems();
    }

    void UpdateGuildList() override { _nodeContent->SetItems(GuildMgr::Instance().GetGuildList()); }
    void UpdateGuildRow(int index) override { _nodeContent->TryRebindItem(index); }

    void OnOneKeyApplyClicked() { GuildMgr::SendJoinAllGuildRecruit(); }

    void OnCreateClicked() {
        GameUI::Open("GuildCreateView");
        Close();
    }

    Ref<CustomListView> _nodeContent;
};

COMPONENT(GuildListView, GameView) {
    FIELD(_nodeContent);
    HANDLER(OnOneKeyApplyClicked, OnCreateClicked);
}

class GuildCreateView : public GameView {
    DECLARED(GuildCreateView);

    static constexpr uint8_t kForYuanbao = 2, kForToken = 3;
    static constexpr int kNameLength = 8;

    static char32_t OnGuildNameValidate(const std::string&, int index, char32_t added) {
        return index < kNameLength ? added : 0;
    }

    void OnCreate() override {
        inputName->SetValidator(this, OnGuildNameValidate);
        for (const auto& input : jobInputs) input->SetValidator(this, OnGuildNameValidate);
        yuanbaoCost->SetText(std::to_string(Constants::CreateGuildYuanbao));
    }

    void OnOpend() override {
        inputName->SetTextSilently("");
        typeDrop->SetValueSilently(0);
        OnDropTypeValueChanged(0);
    }

    void OnDropTypeValueChanged(int type) {
        for (int32_t position = 0; const auto& input : jobInputs)
            input->SetTextSilently(GuildMgr::GetDefaultPosString(type, position++));
    }

    void OnBtnCreateClicked() { inputName->Text().empty() ? Tip::Show("尚未填写势力名称") : SendCreatGuild(kForToken); }
    void OnItemClicked() { SendCreatGuild(kForToken); }
    void OnYuanbaoClicked() { SendCreatGuild(kForYuanbao); }

    void SendCreatGuild(uint8_t type) {
        const auto job = [this](size_t position) { return jobInputs.at(position)->Text(); };
        NetManager::Send(guild::NET_SIC_guild_create{.create_type = type,
                                                     .guildType = uint8_t(typeDrop->Value()),
                                                     .szGuildName = inputName->Text(),
                                                     .szPosName0 = job(0),
                                                     .szPosName3 = job(3),
                                                     .szPosName4 = job(4),
                                                     .szPosName5 = job(5),
                                                     .szPosName6 = job(6)});
        Close();
    }

    Ref<InputField> inputName;
    Ref<Dropdown> typeDrop;
    /// The names of the guild positions, indexed by `EGMP_` position.
    std::vector<Ref<InputField>> jobInputs;
    Ref<Label> yuanbaoCost;
};

COMPONENT(GuildCreateView, GameView) {
    FIELD(inputName, typeDrop, jobInputs, yuanbaoCost);
    HANDLER(OnDropTypeValueChanged, OnBtnCreateClicked, OnItemClicked, OnYuanbaoClicked);
}

ON(GuildDescribed) {
    GameUI::Close<GuildInfoView>();
    GameUI::Close<GuildCreateView>();
    GameUI::Close<GuildListView>();
}

}  // namespace tyrsk
