#pragma once

#include <optional>
#include <string>
#include <vector>

#include "support/engine/Driver.h"

namespace support {

/// Returns the shown nodes that react to the pointer, with the topmost one last. Other nodes may cover them.
std::vector<engine::Node*> ShownControls();
/// Returns whether a press at this point reaches the node, or the control to which the node belongs.
bool Reaches(engine::Node* node, engine::Vec2 point);
/// Returns the centre of the first match that is not covered.
std::optional<engine::Vec2> ReachablePoint(Driver& player, const std::string& query);
/// Clicks the first match that is not covered. Returns false if there is none.
bool TryClick(Driver& player, const std::string& query);

}  // namespace support
