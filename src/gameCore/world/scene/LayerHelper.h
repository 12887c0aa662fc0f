#pragma once

#include <cstdint>
#include <string_view>

#include "engine/scene/Layers.h"

namespace tyrsk {

/// The layers of nodes, each with its mask, and the names of the sorting layers.
struct LayerHelper {
    static constexpr int groundLayerValue = engine::layers::kGround;
    static constexpr int unitLayerValue = engine::layers::kUnit;
    static constexpr int playerLayerValue = engine::layers::kPlayer;
    static constexpr int otherPlayerLayerValue = engine::layers::kOtherPlayer;
    static constexpr int buildingValue = engine::layers::kBuilding;
    static constexpr int skyLayerValue = engine::layers::kSky;
    static constexpr int uiLayerValue = engine::layers::kUI;

    static constexpr uint32_t groundLayerMask = engine::layers::Mask(groundLayerValue);
    static constexpr uint32_t unitLayerMask = engine::layers::Mask(unitLayerValue);
    static constexpr uint32_t playerLayerMask = engine::layers::Mask(playerLayerValue);
    static constexpr uint32_t otherPlayerLayerMask = engine::layers::Mask(otherPlayerLayerValue);
    static constexpr uint32_t buildingMask = engine::layers::Mask(buildingValue);
    static constexpr uint32_t skyLayerMask = engine::layers::Mask(skyLayerValue);
    static constexpr uint32_t uiLayerMask = engine::layers::Mask(uiLayerValue);

    static constexpr std::string_view DefaultOrder = "Default";
    static constexpr std::string_view GroundOrder = "ground";
    static constexpr std::string_view DecorationOrder = "decoration";
    static constexpr std::string_view UnitOrder = "unit";
    static constexpr std::string_view PlayerOrder = "player";
    static constexpr std::string_view ScnuiOrder = "scnui";
    static constexpr std::string_view SkyOrder = "Sky";
};

}  // namespace tyrsk
