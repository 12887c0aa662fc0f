// Draws maps as SVG in world units, with z upwards.

#include <fmt/format.h>

#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Random.h"
#include "engine/assets/PackedPicture.h"
#include "engine/assets/StoredSprite.h"
#include "pack/maps/MapProducts.h"

namespace pack {
namespace {

using engine::Rect;
using engine::StoredSprite;
using engine::Vec2;
using Kind = MapPlan::Shape::Kind;

constexpr Vec2 kTileSize{10.24f, 15.36f};
/// Pixels per world unit. A low number is enough, because the ground has only soft shapes. Sharp details belong to the
/// scenery.
constexpr float kTilePixels = 75;
constexpr float kOverviewPixels = 1400;  // the length of the picture's longer side

/// One layer of paint for all shapes of a kind. For each kind, the widest layer is painted first.
struct Coat {
    Kind kind;
    float spread;
    const char* color;
    float opacity = 1;
};
constexpr Coat kCoats[] = {
    {Kind::Water, 0.7f, "#1f4030", 0.12f},
    {Kind::Water, 0.36f, "#d3d9b4"},
    {Kind::Water, 0.1f, "#79b7b8"},
    {Kind::Water, 0, "#5a9fae"},
    {Kind::Path, 0.3f, "#b5aa82", 0.3f},
    {Kind::Yard, 0.3f, "#b5aa82", 0.3f},
    {Kind::Path, 0, "#b5aa82"},
    {Kind::Path, -0.7f, "#bcb189"},
    {Kind::Yard, 0.14f, "#9d9779"},
    {Kind::Yard, 0, "#c2bb9f"},
};

std::string Painted(const MapPlan::Shape& shape, const Coat& coat) {
    std::string points;
    for (const Vec2 point : shape.points) points += fmt::format("{:.3f},{:.3f} ", point.x, point.y);
    return fmt::format(R"(<polyline points="{}" fill="{}" stroke="{}" stroke-width="{:.3f}" opacity="{}")"
                       R"( stroke-linecap="round" stroke-linejoin="round"/>)",
                       points, shape.kind == Kind::Path ? "none" : coat.color, coat.color,
                       std::max(shape.width + coat.spread, 0.0f), coat.opacity);
}

/// Returns light and dark patches, so that the grass is not one flat colour. Skips patches outside `area`, so that a
/// tile is drawn quickly.
std::string GrassPatches(Vec2 size, const Rect& area) {
    constexpr float kPerSquareUnit = 0.55f, kRounding = 0.1f;
    zevrin::Random random(1);
    const auto upTo = [&](float most) { return static_cast<float>(random.NextDouble()) * most; };
    std::string svg;
    for (int left = zevrin::ToInt(size.x * size.y * kPerSquareUnit); left > 0; --left) {
        const Vec2 centre{upTo(size.x), upTo(size.y)};
        const Vec2 radius{0.5f + upTo(1.1f), 0.18f + upTo(0.32f)}, reach = radius + kRounding;
        if (!area.Overlaps(Rect::FromMinMax(centre - reach, centre + reach))) continue;
        svg += fmt::format(R"(<ellipse cx="{:.2f}" cy="{:.2f}" rx="{:.2f}" ry="{:.2f}" fill="{}" opacity="0.075"/>)",
                           centre.x, centre.y, radius.x, radius.y, left % 2 ? "#1f4a3a" : "#d0e890");
    }
    return svg;
}

std::string Ground(const MapPlan& plan, const Rect& area) {
    std::string svg = fmt::format(R"(<rect x="-1" y="-1" width="{}" height="{}" fill="{}"/>)",
                                  plan.size.x + kTileSize.x, plan.size.y + kTileSize.y, plan.groundColor) +
                      GrassPatches(plan.size, area);
    for (const Coat& coat : kCoats) {
        for (const MapPlan::Shape& shape : plan.shapes) {
            if (shape.kind == coat.kind) svg += Painted(shape, coat);
        }
    }
    return svg;
}

std::string SceneryShapes(const std::vector<MapPlan::Prop>& props) {
    std::string svg;
    for (const auto& [kind, position] : props) {
        svg += fmt::format(R"svg(<g transform="translate({0:.3f} {1:.3f}) scale({2} -{2})">{3}</g>)svg",
                           position.x + kind->bounds.x, position.y + kind->bounds.Max().y,
                           1 / engine::Sprite::kPointsPerWorldUnit, kind->shapes);
    }
    return svg;
}

std::vector<uint8_t> Drawn(const std::string& shapes, const Rect& area, float pixelsPerUnit) {
    const std::string svg = fmt::format(
        R"svg(<svg width="{0:.0f}" height="{1:.0f}"><g transform="scale({2} -{2}) translate({3:.3f} {4:.3f})">{5}</g></svg>)svg",
        area.width * pixelsPerUnit, area.height * pixelsPerUnit, pixelsPerUnit, -area.x, -area.Max().y, shapes);
    return engine::PackedPicture::Pack(engine::Bitmap::FromSvg(svg));
}

Product Picture(const std::string& folder, const std::string& name, const std::string& shapes, const Rect& area,
                float pixelsPerUnit) {
    const StoredSprite sprite{{.name = name}, engine::PageGroup::OwnTexture, Drawn(shapes, area, pixelsPerUnit)};
    return {.name = name, .kind = StoredSprite::kSpriteKind, .bytes = sprite.ToBytes(), .archive = folder + name};
}

}  // namespace

std::vector<Product> GroundTiles(const MapPlan& plan) {
    std::vector<Product> tiles;
    for (int row = 0; row < zevrin::CeilToInt(plan.size.y / kTileSize.y); ++row) {
        for (int col = 0; col < zevrin::CeilToInt(plan.size.x / kTileSize.x); ++col) {
            const Vec2 corner = Vec2(col, row) * kTileSize;
            const Rect area = Rect::FromMinMax(corner, corner + kTileSize);
            tiles.push_back(Picture("tilemapimage/" + plan.name + "/", fmt::format("{}_{}", row, col),
                                    Ground(plan, area), area, kTilePixels));
        }
    }
    return tiles;
}

Product OverviewPicture(const MapPlan& plan) {
    const Rect area = Rect::FromMinMax({}, plan.size);
    return Picture("smallmap/", plan.name, Ground(plan, area) + SceneryShapes(plan.props), area,
                   kOverviewPixels / std::max(plan.size.x, plan.size.y));
}

Product LayoutPreviews(const std::vector<MapPlan>& layouts) {
    constexpr char kAtlas[] = "icons_atlas_others";
    constexpr float kSmallWidth = 300, kLargeWidth = 1080;
    Product atlas{.name = kAtlas, .kind = StoredSprite::kAtlasKind, .archive = kAtlas};
    for (const MapPlan& plan : layouts) {
        const Rect land = Rect::FromMinMax(Vec2(MapPlan::kRim), plan.size - MapPlan::kRim);
        const std::string shapes = Ground(plan, land) + SceneryShapes(plan.props) + SceneryShapes(plan.buildings);
        const StoredSprite sprite{{.name = plan.name},
                                  engine::PageGroup::OwnTexture,
                                  Drawn(shapes, land, kSmallWidth / land.width),
                                  Drawn(shapes, land, kLargeWidth / land.width)};
        const std::vector<uint8_t> bytes = sprite.ToBytes();
        atlas.bytes.insert(atlas.bytes.end(), bytes.begin(), bytes.end());
    }
    return atlas;
}

}  // namespace pack
