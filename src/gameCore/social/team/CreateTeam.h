#pragma once

#include <functional>

#include "Zevrin.CoreModule/Lifetime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Asks for a team of the player's own. When the server agrees, `onCreated` runs and "TeamView" opens.
void CreateTeam(const Tracked* owner, std::function<void()> onCreated);

}  // namespace tyrsk
