#include "pack/maps/Scenery.h"

#include <sstream>

#include "engine/render/Sprite.h"
#include "pack/XmlSource.h"

namespace pack {
namespace {

using engine::Rect;
using engine::Vec2;

constexpr float kPoints = engine::Sprite::kPointsPerWorldUnit;

/// The attribute has the form "x y width height", in the picture's own points, with y downwards.
Rect ReadArea(pugi::xml_attribute attribute, const Rect& bounds) {
    Rect area;
    std::istringstream(attribute.value()) >> area.x >> area.y >> area.width >> area.height;
    return {bounds.x + area.x / kPoints, bounds.Max().y - area.Max().y / kPoints, area.width / kPoints,
            area.height / kPoints};
}

void ReadKinds(const SourceFile& file, Scenery& scenery) {
    const XmlSource xml(file);
    for (const pugi::xml_node svg : xml.Root().children("svg")) {
        const Vec2 size = Vec2(svg.attribute("width").as_float(), svg.attribute("height").as_float()) / kPoints;
        Vec2 pivot{};
        std::istringstream(svg.attribute("pivot").as_string("0.5 0.5")) >> pivot.x >> pivot.y;
        Vec2 origin{};
        std::istringstream(svg.attribute("viewBox").value()) >> origin.x >> origin.y;
        std::ostringstream shapes;
        shapes << "<g transform=\"translate(" << -origin.x << ' ' << -origin.y << ")\">";
        for (const pugi::xml_node shape : svg.children()) shape.print(shapes, "", pugi::format_raw);
        shapes << "</g>";

        const std::string name = svg.attribute("name").value();
        const Rect bounds = Rect::FromMinMax(-pivot * size, (1.0f - pivot) * size);
        scenery[name] = {name, shapes.str(), bounds, ReadArea(svg.attribute("blocks"), bounds),
                         svg.attribute("flat").as_bool()};
    }
}

}  // namespace

Scenery ReadScenery(std::span<const SourceFile* const> files) {
    Scenery scenery;
    for (const SourceFile* file : files) ReadKinds(*file, scenery);
    return scenery;
}

}  // namespace pack
