/*
 * Fills a window that presents one row of HeroQualification: name, description, portrait, spirit
 * root and inborn talents. The row arrives either directly from Show or as an id in text form, and
 * OnBeforeOpen resolves both before it touches a label. Talents are passed to the grid as bare
 * ids, which CelebrityTalentItem looks up in RoleTalent.
 */
#include "gameCore/character/talents/CelebrityInfoView.h"

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/RoleSpiritRoot.h"
#include "gameConfigs/tables/RoleTalent.h"
#include "gameCore/character/talents/ReikiRootElement.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/PointerTips.h"

namespace tyrsk {

/// A talent with which every role of this kind is born. Its item is the talent's id.
class CelebrityTalentItem : public ScrollItemsViewItem {
    DECLARED(CelebrityTalentItem);

    // An id without a table row gives state 0 and empty texts, so a reused item keeps nothing of
    // its previous talent. The tip takes its title from the label, which therefore has to be set
    // first.
    void OnItemSourceChanged() override {
        const config::RoleTalent* talent = config::RoleTalent::Find(*Item<int32_t>());
        stateImg->SetState(talent ? talent->quality : 0);
        tianfuTxt1->SetText(talent ? talent->name : "");
        tip->SetTipContent(tianfuTxt1->Text(), talent ? talent->describe : "");
    }

    Ref<StateImage> stateImg;
    Ref<Label> tianfuTxt1;
    Ref<PressShowTipTool> tip;
};

COMPONENT(CelebrityTalentItem, ScrollItemsViewItem) {
    FIELD(stateImg, tianfuTxt1, tip);
}

namespace {

// The name of the root is itself a format pattern, into which the element names are inserted. Only
// the first root id is used, and an empty list or an unknown id gives an empty text.
std::string RootText(const config::HeroQualification& kind) {
    const auto* root = kind.spiritRootId.empty() ? nullptr : config::RoleSpiritRoot::Find(kind.spiritRootId[0]);
    return root ? Format(root->name, ReikiRootElement::NamesOf(kind.spiritRootRange)) : "";
}

}  // namespace

void CelebrityInfoView::Show(const config::HeroQualification& kind) {
    GameUI::Open("CelebrityInfoView", kind);
}

bool CelebrityInfoView::OnBeforeOpen(const Any& param) {
    const auto* idText = param.TryAs<std::string>();
    // Text that is not a number is looked up as id 0. If no row is found, the window is refused.
    const auto* heroTmpl = idText ? config::HeroQualification::Find(TryParseInt(*idText).value_or(0))
                                  : ParamAs<config::HeroQualification>(param);
    if (!heroTmpl) return false;
    textName->SetText(heroTmpl->name);
    textDesc->SetText(heroTmpl->PetDec);
    textRoot->SetText(RootText(*heroTmpl));
    imgPortrait->SetIconId(heroTmpl->portrait);
    talentView->SetItems(heroTmpl->talentId);
    return true;
}

COMPONENT(CelebrityInfoView, GameView) {
    FIELD(textName, textDesc, textRoot, imgPortrait, talentView);
}

}  // namespace tyrsk
