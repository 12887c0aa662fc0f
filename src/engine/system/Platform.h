#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"

namespace engine {

/// The platform that the client reports. On a Linux desktop, it reports Windows.
enum class PlatformKind { Windows, Android, IOS };

/// The platform, its folders and its network. The members have this machine's values until a test sets others.
class Platform : public zevrin::Singleton<Platform> {
public:
    Platform();

    static PlatformKind Kind() { return Instance().kind; }
    static bool IsWindows() { return Kind() == PlatformKind::Windows; }
    static bool IsAndroid() { return Kind() == PlatformKind::Android; }
    static bool IsIOS() { return Kind() == PlatformKind::IOS; }
    static bool IsMobile() { return !IsWindows(); }
    /// Returns "WindowsPlayer", "Android" or "IPhonePlayer", the names that the account server uses.
    static std::string Name();

    /// Returns the folder for data that must last between runs. Creates it when it is missing.
    static std::string PersistentDataPath();
    /// Whether an interface other than loopback is connected and has an address.
    static bool HasNetwork();
    /// Opens an http or https address in the player's browser. Rejects all other addresses with a warning.
    static void OpenUrl(const std::string& url);

    /// The folder of the running program.
    static std::string ProgramFolder();

    PlatformKind kind = PlatformKind::Windows;
    /// $XDG_DATA_HOME/tyrsk
    std::string dataFolder;
    /// $XDG_CONFIG_HOME/tyrsk: preferences and credentials.
    std::string configFolder;
    /// The assets that are part of the application: the built-in resources and, in the folder "ab", the archives of the
    /// package.
    std::string assetFolder;
    /// The folder from which Files resolves relative paths. Empty means the process's own working folder.
    std::string workingFolder;
    /// If this has a value, HasNetwork returns it. Otherwise, HasNetwork checks the system.
    std::optional<bool> hasNetwork;
    /// Opens an address in a browser. Null unless the application sets it.
    void (*browser)(const std::string& url) = nullptr;
};

/// For Platform::browser.
void OpenInDesktopBrowser(const std::string& url);

}  // namespace engine
