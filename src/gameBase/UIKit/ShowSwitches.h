#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class Animator;
}

namespace tyrsk {

/// Its handler ShowOrHide lets a button show and hide this node.
class ChangeShowObject : public Component {
public:
    void ShowOrHide();
};

/// Its handler OnFoldChangeClicked lets a button fold and unfold this node. It switches the animator's parameter "st"
/// between 0 and 1.
class FuncFoldNode : public Component {
public:
    void OnFoldChangeClicked();

    /// If the layout does not bind it, the animator of the same node is used.
    Ref<Animator> mAnimator;

private:
    void OnCreate() override;
};

}  // namespace tyrsk
