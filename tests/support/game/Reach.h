#pragma once

#include <optional>
#include <string>
#include <vector>

#include "support/engine/Driver.h"

namespace support {

/// The shown nodes of the interface that answer the pointer, the topmost last. They may be covered.
std::vector<engine::Node*> ShownControls();
/// Whether a press at the point lands on the node, or on the control whose label it is.
bool Reaches(engine::Node* node, engine::Vec2 point);
/// The centre of the first match that nothing covers.
std::optional<engine::Vec2> ReachablePoint(Driver& player, const std::string& query);
/// False, and no click, when every match is covered or there is none.
bool TryClick(Driver& player, const std::string& query);

}  // namespace support
