#pragma once

#include "engine/scene/Node.h"
#include "engine/script/ScriptValue.h"

namespace engine {

/// A weak view of a component with its declared fields, events and handlers (Declare.h), and whatever SCRIPT_CLASS adds
/// to them; nil for null.
ScriptValue ScriptViewOf(Component* component);
ScriptValue ScriptViewOf(Node* node);

}  // namespace engine
