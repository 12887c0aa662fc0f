#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"

namespace engine {

/// Which player the client runs as. A Linux desktop runs as the Windows player.
enum class PlatformKind { Windows, Android, IOS };

/// What the client knows of the device. The members hold this machine's values until a test sets others.
class Platform : public zevrin::Singleton<Platform> {
public:
    Platform();

    static PlatformKind Kind() { return Instance().kind; }
    static bool IsWindows() { return Kind() == PlatformKind::Windows; }
    static bool IsAndroid() { return Kind() == PlatformKind::Android; }
    static bool IsIOS() { return Kind() == PlatformKind::IOS; }
    static bool IsMobile() { return !IsWindows(); }
    /// "WindowsPlayer", "Android" or "IPhonePlayer", as the account server knows them.
    static std::string Name();

    /// The folder for what must last between runs; made when it is missing.
    static std::string PersistentDataPath();
    /// Whether an interface other than loopback is connected and has an address.
    static bool HasNetwork();
    /// Shows an http or https address in the player's browser; any other is refused with a warning.
    static void OpenUrl(const std::string& url);

    /// The folder of the running program.
    static std::string ProgramFolder();

    PlatformKind kind = PlatformKind::Windows;
    /// $XDG_DATA_HOME/tyrsk
    std::string dataFolder;
    /// $XDG_CONFIG_HOME/tyrsk: preferences and credentials.
    std::string configFolder;
    /// The assets that ship with the application: the built-in resources, and under "ab" the archives of the package.
    std::string assetFolder;
    /// What Files resolves relative paths against; empty for the process's own working folder.
    std::string workingFolder;
    /// Unset, the system is asked.
    std::optional<bool> hasNetwork;
    /// Installed by whoever has a desktop to open it on.
    void (*browser)(const std::string& url) = nullptr;
};

/// For Platform::browser.
void OpenInDesktopBrowser(const std::string& url);

}  // namespace engine
