/*
 * Turns the name of a layer into its number by searching a small fixed table. The match is exact
 * and case-sensitive, so "UI" is found but "ui" is not.
 */
#include "engine/scene/Layers.h"

#include <utility>

namespace engine::layers {

int FromName(std::string_view name) {
    static constexpr std::pair<std::string_view, int> kNames[] = {{"Default", kDefault},
                                                                  {"TransparentFX", kTransparentFX},
                                                                  {"UI", kUI},
                                                                  {"Ground", kGround},
                                                                  {"Unit", kUnit},
                                                                  {"Player", kPlayer},
                                                                  {"OtherPlayer", kOtherPlayer},
                                                                  {"Building", kBuilding},
                                                                  {"Sky", kSky}};
    for (const auto& [known, layer] : kNames) {
        if (known == name) return layer;
    }
    // Not a valid layer: callers must test for it before they use the result as an index or a
    // shift count.
    return -1;
}

}  // namespace engine::layers
