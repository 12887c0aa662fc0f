#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

namespace engine {

class Renderer;

/// Draws the renderers below its node, such as a unit's model, as part of the interface. Sorts them by sorting layer
/// and order, not by depth. One world unit becomes one interface unit, so a sprite needs a scale of
/// Sprite::kPointsPerWorldUnit to keep its size in points.
class WorldView : public Graphic {
public:
    void Paint(Painter& painter) override;

protected:
    void BuildMesh(UiMesh& mesh) override;

private:
    std::vector<Renderer*> renderers;
    DrawList drawn;
};

}  // namespace engine
