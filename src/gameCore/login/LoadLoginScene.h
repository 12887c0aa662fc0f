#pragma once

namespace tyrsk {

/// Leaves the game for the login scene, for any reason. Cancels a load that is running.
void LoadLoginScene();

}  // namespace tyrsk
