#pragma once

namespace engine {

/// Runs the current runtime on the real clock, a frame at a time: the window's events, one step of the engine, the
/// picture. Returns when the player closes the window (Display::OpenWindow) or something calls Engine::Quit.
void RunMainLoop();

/// For work that advances a step a frame, such as a loading screen's: the next frame follows this one at once, without
/// waiting for the display. A picture is still shown after every few frames.
void HurryNextFrame();

}  // namespace engine
