#include "engine/ui/RoundedRect.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace engine {
namespace {

constexpr int kMaxSegments = 16;

/// Blends `top` over `under`.
Color Over(const Color& top, const Color& under) {
    const float alpha = top.a + under.a * (1 - top.a);
    return alpha > 0 ? Lerp(under, top, top.a / alpha).WithAlpha(alpha) : top;
}

/// Draws a shape as nested outlines, each joined to the previous one.
class Rings {
public:
    Rings(UiMesh& mesh, const RoundedRect& shape, int segments)
        : mesh(mesh), shape(shape), segments(segments), count(4 * uint32_t(segments + 1)) {}

    void Add(float inset, const Color& bottom, const Color& top) {
        const uint32_t first = mesh.VertexCount();
        for (uint32_t i = 0; i < count; ++i) {
            const Vec2 point = shape.Point(int(i), segments, inset);
            mesh.AddVertex(point, Color32::From(Lerp(bottom, top, (point.y - shape.area.y) / shape.area.height)));
        }
        for (uint32_t i = 0; started && i < count; ++i) {
            const uint32_t next = (i + 1) % count;
            mesh.AddTriangle(last + i, last + next, first + next);
            mesh.AddTriangle(first + next, first + i, last + i);
        }
        started = true;
        last = first;
    }

    /// Fills the innermost outline with horizontal strips from its right half to its left half.
    void FillInside() {
        const uint32_t quarter = count / 4;
        const auto at = [&](uint32_t fromTop) { return last + (quarter + fromTop) % count; };
        for (uint32_t i = 0; i + 1 < count / 2; ++i) {
            mesh.AddTriangle(at(i), at(i + 1), at(count - 2 - i));
            mesh.AddTriangle(at(count - 2 - i), at(count - 1 - i), at(i));
        }
    }

private:
    UiMesh& mesh;
    const RoundedRect& shape;
    int segments;
    uint32_t count;
    bool started = false;
    uint32_t last = 0;
};

void AddGlow(UiMesh& mesh, const RoundedRect& shape, const RoundedRect::Look& look, float pixelsPerUnit) {
    Rings rings(mesh, shape, std::max(shape.Segments(pixelsPerUnit), 3));
    for (const float nearness : {0.0f, 0.35f, 0.7f, 1.0f}) {
        const Color color = look.glow.WithAlpha(look.glow.a * nearness * nearness);
        rings.Add((nearness - 1) * look.glowWidth, color, color);
    }
}

}  // namespace

float RoundedRect::FittedRadius() const {
    return std::max(0.0f, std::min({radius, area.width / 2, area.height / 2}));
}

int RoundedRect::Segments(float pixelsPerUnit) const {
    return int(std::min(std::ceil(1.5f * std::sqrt(FittedRadius() * pixelsPerUnit)), float(kMaxSegments)));
}

Vec2 RoundedRect::Point(int index, int segments, float inset) const {
    constexpr std::array<Vec2, 4> kCorners{Vec2(1, 1), Vec2(-1, 1), Vec2(-1, -1), Vec2(1, -1)};
    const int corner = index / (segments + 1);
    const Vec2 half = glm::max(area.Size() / 2.0f - inset, Vec2(0));
    if (segments == 0) return area.Center() + kCorners[size_t(corner)] * half;

    const float rounding = std::max(0.0f, FittedRadius() - inset);
    const float angle = (float(corner) + float(index % (segments + 1)) / float(segments)) * kPi / 2;
    return area.Center() + kCorners[size_t(corner)] * (half - rounding) +
           Vec2(std::cos(angle), std::sin(angle)) * rounding;
}

bool RoundedRect::Contains(Vec2 point) const {
    const float rounding = FittedRadius();
    const Vec2 intoCorner = glm::max(glm::abs(point - area.Center()) - (area.Size() / 2.0f - rounding), Vec2(0));
    return area.Contains(point) && glm::length(intoCorner) <= rounding + 0.001f;
}

void RoundedRect::AddTo(UiMesh& mesh, const Look& look, float pixelsPerUnit) const {
    if (area.IsEmpty()) return;
    mesh.UseTexture(nullptr);
    if (look.glow.a > 0 && look.glowWidth > 0) AddGlow(mesh, *this, look, pixelsPerUnit);
    const bool filled = look.top.a > 0 || look.bottom.a > 0;
    const bool bordered = look.border.a > 0 && look.borderWidth > 0;
    if (!filled && !bordered) return;

    // Smooth the edges: each edge is a gradient one pixel wide, so a pixel is as opaque as the part that the shape
    // covers.
    const float halfPixel = 0.5f / pixelsPerUnit;
    const Color edgeBottom = bordered ? Over(look.border, look.bottom) : look.bottom;
    const Color edgeTop = bordered ? Over(look.border, look.top) : look.top;
    Rings rings(mesh, *this, Segments(pixelsPerUnit));
    rings.Add(-halfPixel, edgeBottom.WithAlpha(0), edgeTop.WithAlpha(0));
    rings.Add(halfPixel, edgeBottom, edgeTop);
    if (bordered) {
        const float pixels = std::max(1.0f, std::round(look.borderWidth * pixelsPerUnit));
        const float width = pixels / pixelsPerUnit;
        if (pixels > 1) rings.Add(width - halfPixel, edgeBottom, edgeTop);
        const Color faded = look.border.WithAlpha(0);
        rings.Add(width + halfPixel, filled ? look.bottom : faded, filled ? look.top : faded);
    }
    if (filled) rings.FillInside();
}

}  // namespace engine
