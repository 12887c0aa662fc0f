#pragma once

namespace engine {

/// Runs the current runtime on the real clock, a frame at a time: the window's events, one step of the engine, the
/// picture. Returns when the player closes the window (Display::OpenWindow) or something calls Engine::Quit.
void RunMainLoop();

}  // namespace engine
