#pragma once

#include <string_view>

#include "engine/script/ScriptValue.h"

namespace engine {

/// Parses JSON. Objects and arrays become tables, and null becomes nil. Throws FormatError for malformed text.
ScriptValue ParseJsonForScript(std::string_view text);

}  // namespace engine
