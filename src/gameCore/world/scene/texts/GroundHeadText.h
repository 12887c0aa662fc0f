#pragma once

#include <string_view>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class WorldText;
}

namespace tyrsk {

/// A text in the world that hangs under some node.
class GroundHeadText : public Component {
public:
    void InitShow(std::string_view nameStr, const Color& colour);
    void SetNameText(std::string_view nameStr);
    void SetNameTextFontColor(const Color& colour);
    void Hide() { SetNameText({}); }
    /// Takes the text out of its pool.
    void InitPosition(Node* parent, float offset_x, float offset_y, float offset_z);
    /// Sets the world rotation, to face the camera.
    void UpdateRotation(const Quat& rotation) { GetNode()->SetRotation(rotation); }

    Ref<WorldText> mText;
};

/// The spare ground texts, which are its children and are parked far out of sight.
class GroundHeadTextPool : public Component {
public:
    /// Null when there is none.
    static GroundHeadTextPool* Instance();

    /// The same text is given again until its InitPosition has been called.
    GroundHeadText* Aquire();
    void Recycle(GroundHeadText* e);

    Ref<GroundHeadText> groundTextTemplate;

private:
    void OnCreate() override;
};

}  // namespace tyrsk
