#include "app/hotfix/HotFixBehaviour.h"

#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(HotFixBehaviour, Component) {
    HOT_FIX_HOST_MEMBERS(Component);
}

}  // namespace tyrsk
