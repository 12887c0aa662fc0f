#pragma once

#include <functional>

#include "Zevrin.CoreModule/Lifetime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Requests a new team for the player. When the server agrees, calls `onCreated` and opens "TeamView".
void CreateTeam(const Tracked* owner, std::function<void()> onCreated);

}  // namespace tyrsk
