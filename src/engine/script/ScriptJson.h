#pragma once

#include <string_view>

#include "engine/script/ScriptValue.h"

namespace engine {

/// Objects and arrays become tables, and null nil. Throws FormatError for malformed text.
ScriptValue ParseJsonForScript(std::string_view text);

}  // namespace engine
