#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class StateImage;

/// Replaces some parts of the HUD while it is shown.
class SpecialOperationPanel : public Component {
public:
    void Show() { SetShown(true); }
    /// Hides the panel and shows the replaced parts again. Does nothing when the panel is already hidden, because
    /// build mode hides the same parts.
    void Hide();
    void OnExistClick() { Hide(); }
    /// A negative code hides the state image.
    void SetState(int32_t stCode);

    std::vector<Ref<Node>> hideObjects;
    Ref<StateImage> stateImage;

private:
    void SetShown(bool shown);
};

}  // namespace tyrsk
