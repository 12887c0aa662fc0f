#include "gameCore/character/inspect/MonsterSkillBlock.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/ui/tips/PointerTips.h"

namespace tyrsk {

class MonsterSkillItem : public FloatInfo {
public:
    void Show(const config::SkillTmpl& skillTmpl, bool showLevel) {
        icon->SetIconId(skillTmpl.icon);
        textName->SetText(showLevel ? skillTmpl.skillName + skillTmpl.skillStageDes : skillTmpl.skillName);
        SetFloatInfo(skillTmpl.skillName, skillTmpl.desc);
    }

    Ref<IconImage> icon;
    Ref<Label> textName;
};

COMPONENT(MonsterSkillItem, FloatInfo) {
    FIELD(icon, textName);
}

COMPONENT(MonsterSkillBlock, Component) {
    FIELD(root, emptyHint);
}

void MonsterSkillBlock::Refresh(std::span<const int32_t> skills, bool showLevel) {
    while (root->ChildCount() > 1) root->Child(1)->Destroy();
    for (const int32_t id : skills) {
        if (const auto* tmpl = config::SkillTmpl::Find(id)) {
            root->Child(0)->Clone(root.Get())->Require<MonsterSkillItem>()->Show(*tmpl, showLevel);
        }
    }
    emptyHint->SetActive(root->ChildCount() == 1);
}

}  // namespace tyrsk
