#pragma once

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace config {
struct SkillTmpl;
}

namespace tyrsk {

class CEntity;
class CPlayerEntity;
class SortLayerAdapter;
struct SkillCastParam;

/// Shows on the ground where a skill will go while its button is held. The markers follow the target that the skill
/// would pick by itself, until the button's stick moves.
class SkillCastSelectShow : public Component {
public:
    /// Made on first use and kept across maps; null when its template is missing.
    static SkillCastSelectShow* Instance();

    void StartShow(const config::SkillTmpl* st);
    /// `p` is the stick's deflection, at most 1 long, with y up the screen.
    void UpdateOperation(Vec2 p);
    /// Hides the indicator and gives the aim. False when no skill was being aimed.
    bool EndShow(SkillCastParam& param);
    void UpdateLockTargetShow(CPlayerEntity* player);

    // Each has radius or length 1 at scale 1; the direction marker points along its z.
    Ref<Node> skillCastAreaShow;
    Ref<Node> skillAreaShow;
    Ref<Node> skillDirectionShow;

private:
    void OnCreate() override;
    void OnLateUpdate() override;
    float CastRange() const;
    void AbandonAim();

    const config::SkillTmpl* skillTmpl = nullptr;
    bool hadOperationed = false;
    Ref<CEntity> tryLockTarget;
    Ref<SortLayerAdapter> sortLayerAdapter;
};

}  // namespace tyrsk
