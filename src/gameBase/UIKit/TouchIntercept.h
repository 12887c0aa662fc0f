#pragma once

#include "engine/ui/Graphic.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// An invisible graphic that swallows the pointer over its box. Pop-ups derive from it to notice clicks outside them.
class TouchIntercept : public Graphic {};

}  // namespace tyrsk
