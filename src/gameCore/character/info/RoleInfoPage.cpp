// The two pages that only display data: status and life professions.

#include "gameCore/character/info/RoleInfoPage.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameConfigs/tables/LifeProfessionInfo.h"
#include "gameCore/character/attributes/ActorAttrLabel.h"
#include "gameCore/data/RoleRecord.h"

namespace tyrsk {

class RoleInfoPanelStatus : public RoleInfoPage {
    DECLARED(RoleInfoPanelStatus);

    void Draw(const BaseRoleSync& role) override {
        ActorAttrLabel::ShowAll(GetNode(), RoleInfo());
        Fill(hpBar, AttValue(role, ActorAttrType::HP), AttValue(role, ActorAttrType::MaxHP));
        Fill(mpBar, AttValue(role, ActorAttrType::MP), AttValue(role, ActorAttrType::MaxMP));
    }

    static void Fill(const Ref<Image>& bar, int32_t value, int32_t most) {
        if (bar) bar->SetFillAmount(most != 0 ? float(value) / float(most) : 0);
    }

    Ref<Image> hpBar, mpBar;
};

class RoleInfoLifeProfessionItem : public PressShowTipTool {
public:
    /// The row is hidden for a profession that the role has not taken up.
    void Set(const dulm::ProfessionData& professionData) {
        const auto* info = config::LifeProfessionInfo::Find(professionData.nId);
        SetActive(info != nullptr);
        if (!info) return;
        textLife->SetText(info->name);
        textExp->SetActive(info->lifeExe != 0);
        textExp->SetText(Format("{0}/{1}", professionData.nExp, info->lifeExe));
        expBar->SetFillAmount(info->lifeExe != 0 ? float(professionData.nExp) / float(info->lifeExe) : 1);
        SetTipContent(info->name, info->describe);
    }

    Ref<Label> textLife, textExp;
    Ref<Image> expBar;
};

class RoleInfoLifeProfession : public RoleInfoPage {
    DECLARED(RoleInfoLifeProfession);

    void Draw(const BaseRoleSync& role) override {
        bool any = false;
        for (size_t i = 0; i < std::min(items.size(), role.profession.size()); ++i) {
            items[i]->Set(role.profession[i]);
            any = any || items[i]->GetNode()->IsActive();
        }
        emptyHint->SetActive(!any);
    }

    std::vector<Ref<RoleInfoLifeProfessionItem>> items;
    Ref<Node> emptyHint;
};

COMPONENT(RoleInfoPage, Component) {}

COMPONENT(RoleInfoPanelStatus, RoleInfoPage) {
    OPTIONAL(hpBar, mpBar);
}

COMPONENT(RoleInfoLifeProfessionItem, PressShowTipTool) {
    FIELD(textLife, textExp, expBar);
}

COMPONENT(RoleInfoLifeProfession, RoleInfoPage) {
    FIELD(items, emptyHint);
}

}  // namespace tyrsk
