#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/scene/Node.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/SkillRegion.h"

namespace engine {
class Button;
}

namespace tyrsk {

class SkillItem;

/// The skill bar: rows of normal skills, special skills and items, and the button for the skill that a nearby monster
/// lends. The items and the leader's skills come from the current scheme of PlayerSetting. The skills of a controlled
/// disciple come from the disciple's skill list.
class SkillPanel : public Component, public SkillRegion::SkillListener, public ItemRegion::ItemListener {
public:
    /// The skill bar of the HUD. Null without a HUD.
    static SkillPanel* Current();

    /// In these functions, role id 0 is the leader.
    void RefreshSkill(int32_t roleId);
    void RefreshSpSkill(int32_t roleId);
    void RefreshPanel(int32_t dwId);
    void RefreshItem();
    /// Refreshes the whole skill bar.
    void RefreshPlan();
    /// 0 hides the button.
    void RefreshOpetateSkill(int32_t skillId);
    /// Turns the highlight on that special skill's button on or off. The highlight stays with the skill when the row
    /// changes.
    void HighlightSpellButton(int32_t skillId, bool bHilight);
    /// Called once a frame by PlayerController.
    void OnUpdated();

    void ShowOperateButton(int32_t skillId);
    /// Sets the skill that a click on `operateButton` uses. Returns the button's position for that skill, or (0, 0) if
    /// there is none.
    Vec2 GetSkillOperateButtonPos(int32_t skillId);
    void OnOperateButtonClick();
    void ShowCancelArea(const Vec3& wp);
    void HideCancelArea();

    void OnSkillListUpdated(int32_t dwId) override;
    void OnSkillCDChanged(int32_t dwId, int32_t skillId, Vec2 cd) override;
    void OnSkillUpdated(int32_t dwId, int32_t skillId) override;
    void OnItemsDataInited() override;
    void OnItemChanged(int32_t icType, int32_t itemPos) override;

    /// The first is the normal attack.
    std::vector<Ref<SkillItem>> skills;
    std::vector<Ref<SkillItem>> spSkills;
    std::vector<Ref<SkillItem>> items;
    Ref<SkillItem> operateSkill;
    Ref<Button> operateButton;
    Ref<Node> mCancelArea;

private:
    void OnCreate() override;
    void RefreshNormalAttack(int32_t roleId);
    void ShowHighlight();
    void RefreshSkillItem(int32_t skillId);
    void SetSkillCoolDown(int32_t shortId, Vec2 cd);
    void CheckConfigItemCount();

    int32_t operateSkillId = 0;
    /// A short id; 0 for none.
    int32_t highlightedSkill = 0;
};

}  // namespace tyrsk
