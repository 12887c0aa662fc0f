/// What the hot-fix module can reach of the client (docs/hotfix.md). The classes register themselves (SCRIPT_CLASS), a
/// file for each area; this header has the little that is needed by name.
#pragma once

#include "engine/script/ScriptValue.h"
#include "gameBase/Prelude.h"

namespace engine {
class Interpreter;
}
namespace zevrin {
class Packet;
}

namespace tyrsk {

void DefineClientApi(Interpreter& interpreter);
/// A global for each table, by the name of its record.
void DefineTables(Interpreter& interpreter);
void DefineItemPicker(Interpreter& interpreter);

/// Keeps the packet for as long as the script does.
ScriptValue ScriptViewOf(Packet& packet);

}  // namespace tyrsk
