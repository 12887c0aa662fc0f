#pragma once

#include "engine/ui/Graphic.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// An invisible graphic that blocks the pointer within its box. Popups derive from it to detect clicks outside their
/// panel.
class TouchIntercept : public Graphic {};

}  // namespace tyrsk
