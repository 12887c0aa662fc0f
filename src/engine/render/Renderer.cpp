#include "engine/render/Renderer.h"

#include <algorithm>
#include <array>

#include "engine/render/RenderWorld.h"
#include "engine/scene/Declare.h"

namespace engine {
namespace {

constexpr std::array<std::string_view, 7> kLayerNames{"Default", "ground", "decoration", "unit",
                                                      "player",  "scnui",  "Sky"};

}  // namespace

ENUM_NAMES(SortingLayer, Default, Ground, Decoration, Unit, Player, Scnui, Sky)

COMPONENT(Renderer, Component) {
    FIELD(sortingLayer, sortingOrder);
}

std::string_view Renderer::SortingLayerName() const {
    return size_t(sortingLayer) < kLayerNames.size() ? kLayerNames[size_t(sortingLayer)] : kLayerNames[0];
}

void Renderer::SetSortingLayerName(std::string_view name) {
    const auto found = std::ranges::find(kLayerNames, name);
    sortingLayer = found == kLayerNames.end() ? SortingLayer::Default : SortingLayer(found - kLayerNames.begin());
}

void Renderer::OnEnable() {
    RenderWorld::Instance().Add(this);
}

void Renderer::OnDisable() {
    if (RenderWorld* world = RenderWorld::TryInstance()) world->Remove(this);
}

}  // namespace engine
