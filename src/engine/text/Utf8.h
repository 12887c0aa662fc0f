#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

/// The character that starts at byte `offset`, which is moved past it. A malformed byte reads as U+FFFD.
char32_t NextCharacter(std::string_view text, size_t& offset);

void AppendCharacter(std::string& text, char32_t character);

}  // namespace engine
