/// The part of the client that the hot-fix module can use (docs/hotfix.md). Each area has its own file, in which
/// classes register themselves with SCRIPT_CLASS. This header declares only the functions that other files call.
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
/// Defines a global for each table, with the name of the table's record type.
void DefineTables(Interpreter& interpreter);
void DefineItemPicker(Interpreter& interpreter);

/// Keeps the packet alive while the script uses it.
ScriptValue ScriptViewOf(Packet& packet);

}  // namespace tyrsk
