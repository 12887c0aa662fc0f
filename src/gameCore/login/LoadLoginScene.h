#pragma once

namespace tyrsk {

/// The way out of the game, whatever the reason. It gives up any load that is under way.
void LoadLoginScene();

}  // namespace tyrsk
