#include "gameCore/world/player/hud/SkillJoyStick.h"

#include <glm/geometric.hpp>

#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(SkillJoyStick, Component) {
    FIELD(areaSize, rocker);
}

Vec2 SkillJoyStick::ShowPosition(Vec2 p) {
    return glm::length(p) >= areaSize ? ShowDiretion(p) : Show(p / areaSize);
}

Vec2 SkillJoyStick::Show(Vec2 deflection) {
    SetActive(true);
    rocker->SetLocalPosition(Vec3(deflection * areaSize, 0));
    return deflection;
}

}  // namespace tyrsk
