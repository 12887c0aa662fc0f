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
    /// Whether an interface other than loopback is connected and has an address. Assumes so if the system does not
    /// tell.
    static bool HasNetwork();
    /// Returns the folders in which the system installs fonts.
    static std::vector<std::string> FontFolders();
    /// Opens an http or https address in the player's browser. Rejects all other addresses with a warning.
    static void OpenUrl(const std::string& url);

    PlatformKind kind = PlatformKind::Windows;
    /// The user's folder for data that belongs to this machine.
    std::string dataFolder;
    /// The user's folder for preferences and credentials.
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

private:
    // Each system defines these.
    static std::string UserDataFolder();
    static std::string UserConfigFolder();
    static bool IsConnected();
};

/// For Platform::browser.
void OpenInDesktopBrowser(const std::string& url);

}  // namespace engine
