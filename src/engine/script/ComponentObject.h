#pragma once

#include "engine/scene/Node.h"
#include "engine/script/ScriptValue.h"

namespace engine {

/// Returns a weak script reference to a component, or nil for null. Scripts can use its declared fields, events and
/// handlers (Declare.h), and the members added by SCRIPT_CLASS.
ScriptValue ScriptViewOf(Component* component);
ScriptValue ScriptViewOf(Node* node);

}  // namespace engine
