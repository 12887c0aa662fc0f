#include "gameCore/world/scene/areas/AreaShade.h"

#include <algorithm>

namespace tyrsk {

void ShadeOutside(const Rect& area, std::span<const AreaCircle> circles, float edgeBlur, const Color& color,
                  const ShadedQuad& addQuad) {
    constexpr int kCellsAcross = 48;
    const Vec2 cell = area.Size() / float{kCellsAcross};
    // An edge sharper than a cell would show the cells.
    const float fade = std::max({edgeBlur, cell.x, cell.y});
    const auto shadeAt = [&](Vec2 point) {
        float shade = 1;
        for (const auto& [centre, radius] : circles) {
            shade = std::min(shade, Clamp01((glm::distance(point, centre) - radius) / fade + 0.5f));
        }
        return Color32::From(color.WithAlpha(color.a * shade));
    };
    for (int row = 0; row < kCellsAcross; ++row) {
        for (int col = 0; col < kCellsAcross; ++col) {
            const auto at = [&](int x, int y) { return area.Min() + Vec2(col + x, row + y) * cell; };
            const std::array corners{at(0, 0), at(0, 1), at(1, 1), at(1, 0)};
            std::array<Color32, 4> colors;
            std::ranges::transform(corners, colors.begin(), shadeAt);
            if (std::ranges::any_of(colors, &Color32::a)) addQuad(corners, colors);
        }
    }
}

}  // namespace tyrsk
