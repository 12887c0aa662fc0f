#pragma once

namespace tyrsk {

/// Returns from the game to the login scene. Cancels a load that is running.
void LoadLoginScene();

}  // namespace tyrsk
