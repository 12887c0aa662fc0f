#pragma once

#include "Zevrin.CoreModule/Errors.h"

namespace engine {

/// A fault in a layout, piece or theme file. The message starts with "file:line: ".
struct LayoutError : zevrin::InvalidDataError {
    using InvalidDataError::InvalidDataError;
};

}  // namespace engine
