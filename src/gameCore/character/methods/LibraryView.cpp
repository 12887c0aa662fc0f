#include "engine/scene/Declare.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/UIKit/TabView.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/SkillShow.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/character/methods/Methods.h"
#include "gameCore/data/regions/CoinRegion.h"
#include "gameCore/data/regions/LibraryRegion.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/dialogs/AskToConfirm.h"
#include "gameCore/ui/tips/PointerTips.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/skill/Skill.h"

namespace tyrsk {

using config::SkillShow;

class LibrarySkillItem : public ScrollItemsViewItem {
    DECLARED(LibrarySkillItem);

    void OnItemSourceChanged() override {
        const SkillShow& skillConfig = *Item<SkillShow>();
        const auto* tmpl = config::SkillTmpl::Find(FirstLayerOf(skillConfig.id));
        const bool activated = Cache<LibraryRegion>().IsSkillActivated(skillConfig.id),
                   priced = skillConfig.skillSpacePoints > 0;
        icon->SetIconId(tmpl ? tmpl->icon : IconImage::kDefaultIcon);
        textName->SetText(skillConfig.skillName);
        textScore->SetText(Format("{0}积分", skillConfig.skillSpacePoints));
        signActed->SetActive(activated);
        signNotActed->SetActive(!activated);
        signCannotAct->SetActive(!activated && !priced);
        textScore->SetActive(!activated && priced);
        btnActivate->SetActive(!activated && priced);
        GetNode()->Require<PressShowTipTool>()->SetTipContent(skillConfig.skillName, skillConfig.skillSpaceTips);
    }

    void OnBtnActivatClick() {
        const SkillShow* wanted = Item<SkillShow>();
        const auto question =
            StringConfig::GetFormatValue("LibraryActivateSkillTip", wanted->skillSpacePoints, wanted->skillName);
        AskToConfirm(question, this, [wanted] {
            if (Cache<CoinRegion>().GetCoinNum(Constants::ECCT_Library) < wanted->skillSpacePoints)
                return Tip::Show("积分不足");
            NetManager::Send(skill::C2S_ActivateSkillStore{.dwSkillId = FirstLayerOf(wanted->id)});
        });
    }

    Ref<IconImage> icon;
    Ref<Label> textName, textScore;
    Ref<Node> signActed, signNotActed, signCannotAct, btnActivate;
};

/// All skills of the player's library. The family can learn a skill from this library only after the player has
/// activated it here.
class LibraryView : public GameView, public LibraryRegion::LibraryListener {
    DECLARED(LibraryView);

    enum class LibraryDropdown : int32_t { All, Learned, NotLearned };

    void OnCreate() override {
        ListenOnlyWhileShown();
        Cache<LibraryRegion>().AddLibraryListener(this);
        SkillShow::configs().FindAll([](const SkillShow& skill) { return skill.skillSpaceType != 0; }, skills);
    }

    void OnOpend() override {
        filterDropdown->SetValueSilently(int(LibraryDropdown::All));
        tabView->SetSelectedIndex(int(LibrarySpaceEnum::All));
        RefreshCount();
    }

    void InitHandler() override { UpdateHandler(0); }
    void UpdateHandler(int32_t) override {
        itemView->RebindItemsControl();
        RefreshCount();
    }

    void RefreshCount() {
        textNum->SetText(Format("{0}/{1}", Cache<LibraryRegion>().GetLibrarySkillNum(), skills.size()));
    }

    void RefreshList() {
        const auto filter = LibraryDropdown(filterDropdown->Value());
        std::vector<const SkillShow*> currentShowList;
        for (const SkillShow* skill : skills) {
            const auto state = Cache<LibraryRegion>().IsSkillActivated(skill->id) ? LibraryDropdown::Learned
                                                                                  : LibraryDropdown::NotLearned;
            if (filter != LibraryDropdown::All && filter != state) continue;
            if (IsOnShelf(*skill, LibrarySpaceEnum(tabView->SelectedIndex()))) currentShowList.push_back(skill);
        }
        itemView->SetItems(currentShowList);
    }

    Ref<TabView> tabView;
    Ref<Dropdown> filterDropdown;
    Ref<CustomGridView> itemView;
    Ref<Label> textNum;
    std::vector<const SkillShow*> skills;
};

COMPONENT(LibrarySkillItem, ScrollItemsViewItem) {
    FIELD(icon, textName, textScore, signActed, signNotActed, signCannotAct, btnActivate);
    HANDLER(OnBtnActivatClick);
}

COMPONENT(LibraryView, GameView) {
    FIELD(tabView, filterDropdown, itemView, textNum);
    HANDLER(RefreshList);
}

}  // namespace tyrsk
