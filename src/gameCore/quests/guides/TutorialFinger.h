#pragma once

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Points at the button that the tutorial wants pressed, unless something covers that. The pointer passes through it.
class TutorialFinger : public Component {
public:
    /// Null for none.
    void SetTarget(Node* node) { target = node; }

private:
    void OnLateUpdate() override;

    Ref<Node> target;
};

}  // namespace tyrsk
