#pragma once

#include <vector>

#include "pack/PackStep.h"
#include "pack/maps/MapPlan.h"

namespace pack {

/// The walk grid with its places and triggers, in the format that TilemapFile reads.
Product TilemapData(const MapPlan& plan);
/// The tiles that TilemapImageRender streams.
std::vector<Product> GroundTiles(const MapPlan& plan);
/// The whole map with its scenery, for the map views.
Product OverviewPicture(const MapPlan& plan);
/// An atlas with one picture for each layout of a home. The player sees them when choosing a layout.
Product LayoutPreviews(const std::vector<MapPlan>& layouts);

}  // namespace pack
