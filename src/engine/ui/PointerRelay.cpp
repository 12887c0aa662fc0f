#include "engine/ui/PointerRelay.h"

#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(PointerRelay, Component) {
    FIELD(onDown, onUp, onClick);
}

}  // namespace engine
