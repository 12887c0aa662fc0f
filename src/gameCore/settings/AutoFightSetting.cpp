#include <set>

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/SelectableShow.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/SkillIds.h"
#include "gameCore/data/regions/SkillRegion.h"

namespace tyrsk {

/// The switch of one skill.
class AutoFightSettingSkillItem : public Component {
public:
    bool IsSelected() const { return selectShow->Selected(); }
    void SetIsSelected(bool on) { selectShow->SetSelected(on); }

    /// A short skill id, as FirstLayerOf expects.
    int32_t skill_id = 0;

private:
    DECLARED(AutoFightSettingSkillItem);

    void OnCreate() override {
        const auto* skill = config::SkillTmpl::Find(FirstLayerOf(skill_id));
        if (!skill) return;
        icon->SetIconId(skill->icon);
        skillName->SetText(skill->skillName);
    }

    Ref<SelectableShow> selectShow;
    Ref<IconImage> icon;
    Ref<Label> skillName;
};

COMPONENT(AutoFightSettingSkillItem, Component) {
    FIELD(skill_id, selectShow, icon, skillName);
}

/// The page of the skills that automatic fighting may cast. Saves the choice when it is hidden.
class AutoFightSetting : public Component {
    DECLARED(AutoFightSetting);

    void OnEnable() override { InitAutoFightSkillSettingItems(); }
    void OnDisable() override { SaveCurrentOpenAutoFightSkills(); }

    void InitAutoFightSkillSettingItems() {
        const std::set<int32_t>& open = Cache<SkillRegion>().GetOpenAutoFightSkills();
        for (const auto& item : autoFightSkillSettingItems) item->SetIsSelected(open.contains(item->skill_id));
    }

    void SaveCurrentOpenAutoFightSkills() const {
        std::set<int32_t> open;
        for (const auto& item : autoFightSkillSettingItems) {
            // If the page is hidden because it is being destroyed, some of its parts no longer exist.
            if (!item) return;
            if (item->IsSelected()) open.insert(item->skill_id);
        }
        Cache<SkillRegion>().UpdateOpenAutoFightSkills(open);
    }

    std::vector<Ref<AutoFightSettingSkillItem>> autoFightSkillSettingItems;
};

COMPONENT(AutoFightSetting, Component) {
    FIELD(autoFightSkillSettingItems);
}

}  // namespace tyrsk
