#include "engine/ui/BoxPart.h"

#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(BoxPart, Component) {}

Box* BoxPart::GetBox() const {
    if (Box* box = this->box.Get()) return box;
    Box* box = GetNode()->GetOrAdd<Box>();
    this->box = box;
    return box;
}

}  // namespace engine
