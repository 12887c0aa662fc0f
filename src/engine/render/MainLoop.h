#pragma once

namespace engine {

/// Runs the current Runtime in real time. Each frame handles the window's events, steps the engine and draws the
/// picture. Returns when the player closes the window (Display::OpenWindow) or Engine::Quit is called.
void RunMainLoop();

/// Starts the next frame directly after this one, without waiting for the display. For work that advances one step per
/// frame, such as loading. A picture is still shown after every few frames.
void HurryNextFrame();

}  // namespace engine
