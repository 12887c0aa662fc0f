#pragma once

#include "Zevrin.CoreModule/Errors.h"

namespace engine {

/// An error in a layout, piece or theme file. The message starts with "file:line: ".
struct LayoutError : zevrin::InvalidDataError {
    using InvalidDataError::InvalidDataError;
};

}  // namespace engine
