#include "gameCore/world/entity/CDirection.h"

#include <array>
#include <cmath>

namespace tyrsk {
namespace {

constexpr float kSin = CDirectionHelper::SIN_45;
constexpr float kCos = CDirectionHelper::COS_45;

constexpr std::array<float, 8> directionAngleValue{0, 315, 270, 225, 180, 135, 90, 45};
constexpr std::array<Vec3, 8> directionV3Value{{{0, 0, 1},
                                                {-kSin, 0, kCos},
                                                {-1, 0, 0},
                                                {-kSin, 0, -kCos},
                                                {0, 0, -1},
                                                {kSin, 0, -kCos},
                                                {1, 0, 0},
                                                {kSin, 0, kCos}}};

}  // namespace

CDirection CDirectionHelper::ConvertValue(float x, float z) {
    using enum CDirection;
    const CDirection horizontal = x > 0 ? Right : x < 0 ? Left : None;
    const CDirection vertical = z > 0 ? Up : z < 0 ? Down : None;
    if (vertical == None) return horizontal;
    if (horizontal == None) return vertical;

    const float ratio = std::abs(z) / std::abs(x);
    if (ratio <= tan22_5) return horizontal;
    if (ratio > tan67_5) return vertical;
    if (z > 0) return x > 0 ? UpRight : UpLeft;
    return x > 0 ? DownRight : DownLeft;
}

float CDirectionHelper::ConvertToAngle(CDirection d) {
    return d == CDirection::None ? 0 : directionAngleValue.at(size_t(d));
}

const Quat& CDirectionHelper::ConvertToRotation3D(CDirection d) {
    static const std::array<Quat, 8> directionRotation3DValue{
        Euler(90, 0, 0),    Euler(-90, 315, 0), Euler(-90, 270, 0), Euler(-90, 225, 0),
        Euler(-90, 180, 0), Euler(90, 135, 0),  Euler(90, 90, 0),   Euler(90, 45, 0)};
    return d == CDirection::None ? kNoRotation : directionRotation3DValue.at(size_t(d));
}

Vec3 CDirectionHelper::ConvertToV3Value(CDirection d) {
    return d == CDirection::None ? Vec3(0) : directionV3Value.at(size_t(d));
}

}  // namespace tyrsk
