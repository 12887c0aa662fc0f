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

/// Shows on the ground where a skill will hit while its button is held. Until the player moves the button's stick, the
/// markers follow the current target. If that is out of range, they follow an automatically selected target.
class SkillCastSelectShow : public Component {
public:
    /// Created on first use and kept across maps. Null when its layout is missing.
    static SkillCastSelectShow* Instance();

    void StartShow(const config::SkillTmpl* st);
    /// `p` is the position of the stick. Its length is at most 1, and y points to the top of the screen.
    void UpdateOperation(Vec2 p);
    /// Hides the markers and returns the aim in `param`. Returns false when no skill was being aimed.
    bool EndShow(SkillCastParam& param);
    void UpdateLockTargetShow(CPlayerEntity* player);

    // At scale 1, each marker has a radius or length of 1. The direction marker points along its z axis.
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
