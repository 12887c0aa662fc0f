#pragma once

#include <cstdint>
#include <string_view>

/// The layers of nodes. Cameras and contact queries select nodes by a bit mask of layers.
namespace engine::layers {

inline constexpr int kDefault = 0;
inline constexpr int kTransparentFX = 1;
inline constexpr int kUI = 2;
inline constexpr int kGround = 3;
inline constexpr int kUnit = 4;
inline constexpr int kPlayer = 5;
inline constexpr int kOtherPlayer = 6;
inline constexpr int kBuilding = 7;
inline constexpr int kSky = 8;

inline constexpr uint32_t kAll = ~0u;

/// Returns 0 for a number outside 0..31.
constexpr uint32_t Mask(int layer) {
    return layer >= 0 && layer < 32 ? 1u << layer : 0;
}

/// Returns the layer called "Default", "TransparentFX", "UI" and so on, or -1 when there is none.
int FromName(std::string_view name);

}  // namespace engine::layers
