/*
 * Click handlers that flip a state, reading the current one from the node or the animator instead
 * of keeping a copy.
 */
#include "gameBase/UIKit/ShowSwitches.h"

#include "engine/anim/Animator.h"
#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(ChangeShowObject, Component) {
    HANDLER(ShowOrHide);
}

void ChangeShowObject::ShowOrHide() {
    SetActive(!GetNode()->IsActive());
}

COMPONENT(FuncFoldNode, Component) {
    OPTIONAL(mAnimator);
    HANDLER(OnFoldChangeClicked);
}

void FuncFoldNode::OnCreate() {
    if (!mAnimator) mAnimator = GetNode()->Get<Animator>();
}

void FuncFoldNode::OnFoldChangeClicked() {
    // Any value other than 0, such as 2, goes back to 0.
    if (mAnimator) mAnimator->SetInteger("st", mAnimator->GetInteger("st") == 0 ? 1 : 0);
}

}  // namespace tyrsk
