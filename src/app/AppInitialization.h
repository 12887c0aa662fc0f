#pragma once

namespace tyrsk {

/// Brings a client up in the current runtime, as far as the first scene. The GameUpdater of that scene does the rest
/// as the engine is stepped.
class AppInitialization {
public:
    AppInitialization() = delete;

    /// The first scene between the two hooks below. Throws when the application is not installed or configured so that
    /// it can run.
    static void Launch();

    /// Before the first scene: the stored resolution and quality.
    static void InitGameScreenQuality();
    /// After it, but before its components start: everything that the updater needs.
    static void InitApplication();

    /// Sends the log to the console.
    static void InitZevrinCoreModule();
    static void InitABConfigPath();
    static void InitSDK();
};

}  // namespace tyrsk
