#pragma once

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Points at the next button to press, unless something covers the button. Clicks pass through the finger.
class TutorialFinger : public Component {
public:
    /// Null means no target.
    void SetTarget(Node* node) { target = node; }

private:
    void OnLateUpdate() override;

    Ref<Node> target;
};

}  // namespace tyrsk
