#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

namespace engine {

class Renderer;

/// Shows the world's renderers that lie beneath its node, such as a unit's model, as part of the interface: seen from
/// the front, by sorting layer and order. A node in between gives the scale; 100 shows a point as one unit.
class WorldView : public Graphic {
public:
    void Paint(Painter& painter) override;

protected:
    void BuildMesh(UiMesh& mesh) override;

private:
    std::vector<Renderer*> renderers_;
    DrawList drawn_;
};

}  // namespace engine
