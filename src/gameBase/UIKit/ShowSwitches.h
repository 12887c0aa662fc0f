#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class Animator;
}

namespace tyrsk {

/// Lets a button show and hide this node.
class ChangeShowObject : public Component {
public:
    void ShowOrHide();
};

/// Lets a button fold and unfold this node, by flipping its animator's parameter "st" between 0 and 1.
class FuncFoldNode : public Component {
public:
    void OnFoldChangeClicked();

    /// That of the same node, unless set.
    Ref<Animator> mAnimator;

private:
    void OnCreate() override;
};

}  // namespace tyrsk
