#pragma once

#include <cstdint>
#include <memory>

#include "engine/ui/Control.h"
#include "gameBase/Prelude.h"

namespace config {
struct SkillShow;
struct SkillTmpl;
}  // namespace config

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace tyrsk {

class Countdown;
class IconImage;
class SkillJoyStick;
class SkillPanel;
class StateImage;
struct SkillCastParam;
struct tagSkillMsgInfoExtend;

/// One button of the skill bar: a skill, an elixir or a talisman. An empty button is hidden, unless it is the add
/// button.
class SkillItem : public Control, public ClickHandler, public DragHandler {
public:
    /// The item id of the button that opens the settings of the skill bar.
    static constexpr int32_t kAddButton = -1;

    /// Shows a skill of the controlled unit. `skillId` may be the short or the full id.
    void SetSkillData(int32_t skillId, bool isBaseNormalAttackSkill);
    void ResetFixedBindingSkillData() { SetSkillData(fixedBindingSkillDataId, false); }
    void SetItemData(int32_t itemId, bool bItemAsSkill);
    /// x is 1 divided by the remaining seconds, and y is the end of the cooldown (`Time::Real`).
    void SetCoolDown(Vec2 cd);
    void SetCoolText(float cdTime);
    void SetCount(int32_t count);
    void SetGlow(int st);
    bool IsInCancelArea(Vec2 p) const;
    /// Called once a frame by the bar.
    void OnUpdated();

    /// The full id of the skill, and the template id of the item. 0 for none.
    int32_t skillId() const;
    int32_t itemId() const { return itemTmplId; }
    int32_t count() const { return itemCount; }
    bool isFixedBindingSkill() const { return fixedBindingSkillDataId > 0; }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    bool TakesDrag(const PointerEvent& event) const override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    bool AllowsQuickRepeat() const override { return true; }

    /// A drag that ends at least this far from the button cancels the cast.
    float cancelArearadius = 256;
    /// If above 0, the button shows this skill instead of a skill from the current scheme.
    int32_t fixedBindingSkillDataId = 0;

private:
    DECLARED(SkillItem);
    enum class CheckingLongPressStatus : uint8_t { none, inchecking, longPressTriggered, Finish };
    enum class Kind : uint8_t { Skill, Item, Talisman };

    void OnCreate() override;
    void OnDisable() override;
    void Clear();

    // Input (SkillItemInput.cpp)
    bool HasUseType(int32_t useType) const;
    bool HasActiveSkill() const;
    bool IsAimed() const;
    SkillPanel* Bar() const;
    void UpdatePress();
    void UseItem() const;
    bool EndAim(SkillCastParam& param);
    void AbandonAim();
    void Cast(const SkillCastParam& param) const;

    Ref<SkillJoyStick> mJoyStick;
    Ref<Image> coolDownShow;
    Ref<Countdown> coolDownText;
    Ref<Label> textCount;
    Ref<StateImage> glow;
    Ref<IconImage> mIconImage;
    Ref<Node> iconAdd;

    Kind itemType = Kind::Skill;
    const config::SkillTmpl* skillTmpl = nullptr;
    const config::SkillShow* skillShow = nullptr;
    std::shared_ptr<tagSkillMsgInfoExtend> skillData;
    /// Stores the template instead of the bag's slot, because the slot may hold another item after the bag has been
    /// sorted.
    int32_t itemTmplId = 0;
    int32_t itemCount = 0;
    Vec2 cd{0};
    bool isAutoFightSkill = false;
    /// True when the cooldown is over.
    bool isCoolDown = true;

    float timePressStarted = 0;
    CheckingLongPressStatus CheckingLongPressST = CheckingLongPressStatus::none;
    bool ignoreClickEvent = false;
    bool held = false;
    bool aiming = false;
};

}  // namespace tyrsk
