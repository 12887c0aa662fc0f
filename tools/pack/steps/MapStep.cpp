// Converts a map into a scene, a walk grid, ground tiles and the picture for the map views (docs/maps.md).

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "pack/maps/MapProducts.h"

namespace pack {
namespace {

using zevrin::Format;

/// Returns the scene node that draws the scenery below all units. If people can stand behind a piece of scenery, the
/// node draws it a second time, partly transparent and in front of these people. The second picture omits the part in
/// front of Prop::Front, such as a doorstep, because it would cover things that lie there.
std::string SceneryNode(const MapPlan& plan, float originZ, int firstOrder) {
    constexpr float kOrdersPerUnit = 100;  // the same value as in SortLayerAdapter
    std::string xml = R"(<Node name="Scenery" layer="Ground" rotation="90 0 0">)";
    for (int order = firstOrder; const MapPlan::Prop& prop : plan.props) {
        const std::string sprite = Format(R"(<Sprite sprite="@{0}:{1}" position="{2:F2} {3:F2} 0")", kSceneryAtlas,
                                          prop.kind->name, prop.position.x, prop.position.y - originZ);
        xml += Format(R"({0} sortingLayer="{1}" sortingOrder="{2}"/>)", sprite,
                      prop.kind->flat ? "ground" : "decoration", order++);
        if (!plan.HidesPeople(prop)) continue;
        xml += Format(R"({0} sortingLayer="player" sortingOrder="{1}" color="#ffffff99" cutFoot="{2:F3}"/>)", sprite,
                      zevrin::RoundToInt((plan.size.y - prop.Front()) * kOrdersPerUnit),
                      (prop.Front() - prop.Bounds().y) / prop.Bounds().height);
    }
    return xml + "</Node>";
}

Product SceneOf(const SourceFile& file, const MapPlan& plan) {
    std::string xml =
        Format(R"(<Scene><Camera name="MainCamera" orthographic="true" rotation="90 0 0" background="{0}")"
               R"( component="AudioListener"/>)"
               R"(<MapFixtures/>)",
               plan.groundColor) +
        SceneryNode(plan, 0, 0);
    if (!plan.music.text.empty()) {
        // Silent at first. GameAudioManager sets the player's volume.
        xml += Format(R"(<Node name="Audio Source" component="AudioSource" clip="{0}" volume="0" loop="true"/>)",
                      plan.music.text);
    }
    Product scene = TextProduct(file, "xml", xml + "</Scene>");
    if (!plan.music.text.empty()) scene.references.push_back(plan.music);
    scene.archive = "scenes/" + plan.name;
    if (!plan.props.empty()) scene.references.push_back({Format("@{0}", kSceneryAtlas)});
    return scene;
}

/// Returns the scenery that a layout adds to its map's scene. Moves it down by the map's width (not its height),
/// because the loader moves it up by the same distance.
Product HomeObjectOf(const SourceFile& file, const MapPlan& map, const MapPlan& layout) {
    const std::string scenery = SceneryNode(layout, map.size.x, static_cast<int>(map.props.size()));
    Product object = TextProduct(file, "xml", "<Node>" + scenery + "</Node>");
    object.name = layout.name;
    object.archive = "hometilemap/" + layout.name;
    if (!layout.props.empty()) object.references.push_back({Format("@{0}", kSceneryAtlas)});
    return object;
}

MapPlan WithLayout(MapPlan map, const MapPlan& layout) {
    map.name = layout.name;
    map.props.insert(map.props.end(), layout.props.begin(), layout.props.end());
    map.wayPoints.insert(map.wayPoints.end(), layout.wayPoints.begin(), layout.wayPoints.end());
    map.buildings = layout.buildings;
    return map;
}

std::vector<Product> PackMap(const SourceFile& file) {
    const Scenery scenery = ReadScenery(file.companions);
    const MapPlan plan = MapPlan::Read(file, scenery);
    std::vector<Product> products = GroundTiles(plan);
    products.insert(products.end(), {SceneOf(file, plan), TilemapData(plan), OverviewPicture(plan)});
    std::vector<MapPlan> homes;
    for (const MapPlan& layout : plan.layouts) {
        const MapPlan& home = homes.emplace_back(WithLayout(plan, layout));
        products.insert(products.end(), {HomeObjectOf(file, plan, layout), TilemapData(home), OverviewPicture(home)});
    }
    if (!homes.empty()) products.push_back(LayoutPreviews(homes));
    return products;
}

const PackStep kMapStep("map", PackMap, {kSceneryPath, kBuildingsPath});

}  // namespace
}  // namespace pack
