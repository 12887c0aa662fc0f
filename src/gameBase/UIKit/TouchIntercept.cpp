#include "gameBase/UIKit/TouchIntercept.h"

#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(TouchIntercept, Graphic) {}

}  // namespace tyrsk
