#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace pack {

/// Draws a square SVG in the sizes that Windows shows, and returns them as an .ico file.
std::vector<uint8_t> MakeIconFile(std::string_view svg);

}  // namespace pack
