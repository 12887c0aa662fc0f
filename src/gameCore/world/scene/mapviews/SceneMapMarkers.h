#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// A marker on the picture in the map window. Its position is relative to the picture's lower left corner.
class SceneMapMarker : public Component {
public:
    Ref<Label> mText;

protected:
    void ShowAt(Vec2 point, const std::string& caption);

    Vec2 position{};
};

class SceneMapTeammatesItem : public SceneMapMarker {
public:
    /// Role 0 hides the marker.
    void SetData(int32_t tuid, float x, float z);
};

class SceneMapMarktem : public SceneMapMarker {
public:
    /// A negative index hides the marker.
    void SetData(int32_t idx, float x, float z, const std::string& name);
    void DeletePoint();
};

}  // namespace tyrsk
