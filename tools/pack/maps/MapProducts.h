#pragma once

#include <vector>

#include "pack/PackStep.h"
#include "pack/maps/MapPlan.h"

namespace pack {

/// The walk grid with its places and triggers, as TilemapFile reads it.
Product TilemapData(const MapPlan& plan);
/// The tiles that TilemapImageRender streams.
std::vector<Product> GroundTiles(const MapPlan& plan);
/// The whole map with its scenery, for the map views.
Product OverviewPicture(const MapPlan& plan);
/// The atlas from which a family chooses the layout of its home: the land with its buildings.
Product LayoutPreviews(const std::vector<MapPlan>& layouts);

}  // namespace pack
