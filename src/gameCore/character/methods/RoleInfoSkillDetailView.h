#pragma once

#include <memory>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/regions/SkillRegion.h"

namespace engine {
class Dropdown;
class Label;
class Slider;
}  // namespace engine

namespace tyrsk {

class CustomGridView;
class IconImage;
struct BaseRoleSync;

/// One skill of a role, over RoleInfoView: its progress, what speeds that up, and its additional skills.
class RoleInfoSkillDetailView : public Component, public SkillRegion::SkillListener {
public:
    /// It draws when it is shown.
    void SetData(std::shared_ptr<BaseRoleSync> role, SkillRegion::SkillPtr skill);
    void Hide() { SetActive(false); }
    /// Whether the shown role has the skill, at any level.
    bool HasSkill(int32_t id) const;
    /// Takes an index into the method's `skillAddition`.
    void OnClickBtnLearnChildSkill(int32_t index);

private:
    DECLARED(RoleInfoSkillDetailView);

    void OnCreate() override;
    void OnEnable() override { RefreshView(); }
    void OnSkillListUpdated(int32_t) override { RefreshInfo(); }
    void OnSkillUpdated(int32_t, int32_t) override { RefreshInfo(); }

    /// Reads the skill anew, and hides when the role has lost it.
    void RefreshInfo();
    void RefreshView();
    void RefreshGain(const config::SkillTmpl& tmpl);
    /// How many of the role's skills are cultivated in that way.
    int32_t GetSkillNum(uint8_t state) const;
    const config::SkillTmpl* Tmpl() const;

    void OnDropValueChanged(int32_t value);
    void OnRemoveClicked();

    Ref<IconImage> icon;
    Ref<Slider> skillProcess;
    Ref<Label> skillName, skillProcessCount, skillProcessAdd, skillDesc;
    Ref<Label> talentAddition, comprehensionAddition, rootAddition, buildingAddition;
    Ref<Dropdown> cultivationDropDwon;
    Ref<Node> removeBtn;
    Ref<CustomGridView> childSkillView;

    std::shared_ptr<BaseRoleSync> roleInfo;
    SkillRegion::SkillPtr skillInfo;
};

}  // namespace tyrsk
