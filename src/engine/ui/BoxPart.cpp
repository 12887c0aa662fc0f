#include "engine/ui/BoxPart.h"

#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(BoxPart, Component) {}

Box* BoxPart::GetBox() const {
    if (Box* box = box_.Get()) return box;
    Box* box = GetNode()->GetOrAdd<Box>();
    box_ = box;
    return box;
}

}  // namespace engine
