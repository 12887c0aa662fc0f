#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class InputField;
}

namespace tyrsk {

/// Disables the control of its node while any of the input fields is empty.
class NeedsInput : public Component {
public:
    std::vector<Ref<InputField>> inputs;

private:
    void OnEnable() override { Refresh(); }
    void OnUpdate() override { Refresh(); }
    void Refresh();
};

}  // namespace tyrsk
