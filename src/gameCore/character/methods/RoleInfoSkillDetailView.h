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

/// The details of one skill, shown over RoleInfoView: its progress, the bonuses to the progress, and its additional
/// skills.
class RoleInfoSkillDetailView : public Component, public SkillRegion::SkillListener {
public:
    /// Does not redraw. The component redraws when it is shown.
    void SetData(std::shared_ptr<BaseRoleSync> role, SkillRegion::SkillPtr skill);
    void Hide() { SetActive(false); }
    /// Whether the shown role has the skill, at any layer.
    bool HasSkill(int32_t id) const;
    /// `index` is an index into the method's `skillAddition`.
    void OnClickBtnLearnChildSkill(int32_t index);

private:
    DECLARED(RoleInfoSkillDetailView);

    void OnCreate() override;
    void OnEnable() override { RefreshView(); }
    void OnSkillListUpdated(int32_t) override { RefreshInfo(); }
    void OnSkillUpdated(int32_t, int32_t) override { RefreshInfo(); }

    /// Reads the skill again. Hides the component if the role no longer has the skill.
    void RefreshInfo();
    void RefreshView();
    void RefreshGain(const config::SkillTmpl& tmpl);
    /// The number of the role's skills with this `byState`.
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
