#include "gameCore/character/methods/LearnSkillView.h"

#include <algorithm>

#include "Zevrin.CoreModule/Events.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/UIKit/TabView.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/tables/SkillShow.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/character/Calendar.h"
#include "gameCore/character/methods/Methods.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/guild/GuildMgr.h"
#include "gameCore/data/regions/LibraryRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/PointerTips.h"
#include "gameProtocal/tyrsk/SkillList.h"

namespace tyrsk {

class LearnSkillViewItem : public ScrollItemsViewItem {
    DECLARED(LearnSkillViewItem);

    void OnItemSourceChanged() override {
        const config::SkillShow& skillConfig = *Item<config::SkillShow>();
        const config::SkillTmpl& tmpl = *config::SkillTmpl::Find(FirstLayerOf(skillConfig.id));
        const bool fromGuild = Enclosing<LearnSkillView>()->Source() == LearnSkillView::LibraryEnum::Guild;
        icon->SetIconId(tmpl.icon);
        textName->SetText(skillConfig.skillName);
        btnLearn->SetActive(!fromGuild);
        btnExchange->SetActive(fromGuild);
        if (fromGuild)
            textContribution->SetText(Format("{0}贡献", GuildMgr::Instance().GetBookContribution(skillConfig.id)));
        GetNode()->Require<PressShowTipTool>()->SetTipContent(
            skillConfig.skillName,
            skillConfig.skillSpaceTips + "\n领悟所需时间:" + DaysAndClockText(SecondsToLearn(tmpl)));
    }

    int32_t SecondsToLearn(const config::SkillTmpl& tmpl) const {
        constexpr double kSecondsPerStep = 10;
        const auto role = Enclosing<LearnSkillView>()->RoleData();
        const int32_t comprehension = role ? AttValue(*role, ActorAttrType::Comprehension) : 0;
        return comprehension != 0 ? ToInt(tmpl.proficiency * kSecondsPerStep / comprehension) : 0;
    }

    void OnBtnLearnClick() { Enclosing<LearnSkillView>()->Learn(Item<config::SkillShow>()->id); }

    Ref<IconImage> icon;
    Ref<Label> textName, textContribution;
    Ref<Node> btnLearn, btnExchange;
};

COMPONENT(LearnSkillViewItem, ScrollItemsViewItem) {
    FIELD(icon, textName, textContribution, btnLearn, btnExchange);
    HANDLER(OnBtnLearnClick);
}

COMPONENT(LearnSkillView, GameView) {
    FIELD(libTabView, tabView, itemView);
    HANDLER(OnLibTabChanged, RefreshList);
}

void LearnSkillView::Show(int32_t roleID, int32_t immortalType) {
    GameUI::Open("LearnSkillView", Slot{roleID, immortalType});
}

void LearnSkillView::RefreshLearnSKillView() {
    if (auto* view = GameUI::Opened<LearnSkillView>()) view->RefreshList();
}

ON(GuildLibraryChanged) {
    LearnSkillView::RefreshLearnSKillView();
}

ON(GuildLost) {
    LearnSkillView::RefreshLearnSKillView();
}

bool LearnSkillView::OnBeforeOpen(const Any& param) {
    const Slot* wanted = ParamAs<Slot>(param);
    if (wanted) slot = *wanted;
    return wanted != nullptr;
}

void LearnSkillView::OnOpend() {
    libTabView->SetSelectedIndex(int(LibraryEnum::TianDao));
    libTabView->SetActive(slot.roleID == Cache<RoleRegion>().playerRoleId());
}

LearnSkillView::LibraryEnum LearnSkillView::Source() const {
    return LibraryEnum(libTabView->SelectedIndex());
}

std::shared_ptr<BaseRoleSync> LearnSkillView::RoleData() const {
    return Cache<RoleRegion>().GetRoleData(slot.roleID);
}

void LearnSkillView::OnLibTabChanged() {
    if (Source() == LibraryEnum::Guild) GuildMgr::Instance().SendGetLibrary();
    tabView->SetSelectedIndex(int(LibrarySpaceEnum::All));
}

void LearnSkillView::RefreshList() {
    std::vector<const config::SkillShow*> currentShowList;
    const auto role = RoleData();
    for (const int32_t id : Candidates()) {
        const auto* show = config::SkillShow::Find(id);
        if (role && show && CanLearn(*role, id) && IsOnShelf(*show, LibrarySpaceEnum(tabView->SelectedIndex()))) {
            currentShowList.push_back(show);
        }
    }
    itemView->SetItems(currentShowList);
}

std::vector<int32_t> LearnSkillView::Candidates() const {
    if (Source() != LibraryEnum::Guild)
        return {Cache<LibraryRegion>().LibraryCache().begin(), Cache<LibraryRegion>().LibraryCache().end()};
    std::vector<int32_t> ids;
    for (const auto& [id, book] : GuildMgr::Instance().LibraryBooks()) ids.push_back(id);
    return ids;
}

bool LearnSkillView::CanLearn(const BaseRoleSync& role, int32_t skillId) const {
    const auto* tmpl = config::SkillTmpl::Find(FirstLayerOf(skillId));
    // The comprehension of the player's role counts, even if another role learns the skill.
    return tmpl && !Cache<SkillRegion>().GetRoleSkill(skillId, role.dwId) &&
           Cache<RoleRegion>().GetAttValue(ActorAttrType::Comprehension) >= tmpl->needComprehension &&
           role.nLevel >= tmpl->useLv &&
           std::ranges::all_of(tmpl->needSpiritRoot, [&role](int32_t element) { return HasRoot(role, element); }) &&
           MethodKindOf(tmpl->immortalType) == MethodKindOf(slot.immortalType);
}

void LearnSkillView::Learn(int32_t skillId) {
    if (Source() == LibraryEnum::Guild) {
        GuildMgr::LearnGuildSkill(FirstLayerOf(skillId));
    } else {
        NetManager::Send(NET_SIC_learn_skill{.dwSkillID = FirstLayerOf(skillId), .dwLearnHeroId = slot.roleID});
    }
    Close();
}

}  // namespace tyrsk
