#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace tyrsk {

namespace GameVersion {
/// The version path word of update addresses and the first word of the account header.
inline constexpr char loginAppName[] = "dulm2";
inline constexpr char engineVersion[] = "1.2.1";
}  // namespace GameVersion

/// Where the client's servers and development folders are. The field names are the keys of the configuration texts.
struct AppConfig {
    std::string LoginAddr;        // the account web server
    std::string UpdateConfigURL;  // base address of configuration packs and engine code; empty: nothing is downloaded
    std::string UpdateABURL;      // base address of the archives; empty: the built-in manifest is used
    /// One name stem for each configuration set. The updater appends ".md5" and ".bin", and servers expect the
    /// doubling.
    std::vector<std::string> Md5Names = {"/config.md5", "/config1.md5", "/config2.md5"};
    std::string GameWebSite = "https://tyrsk.example/";  // opened after a fatal update failure

    /// Development folders, used on Windows only.
    std::string ABPath = "../ab/windows/windows";           // the archive manifest
    std::string ConfigsPath = "..\\configs\\export\\json";  // loose configuration files
    std::string HotFixPath = "../hotfix/bin/Debug";         // the hot-fix module's code and symbols

    std::string PayUrl;
    bool HotFixDebugService = false;
    /// The Ed25519 key, in hex, that downloaded configuration packs and engine code must be signed with.
    std::string UpdateSignPublicKey;

    static AppConfig& Instance();

    /// Applies the platform's built-in text and then, on the Windows player, "./appConfig.json". A missing built-in
    /// text or a malformed one is logged and changes nothing.
    static void InitInstance();

    /// Overwrites the fields that the JSON object names; an empty text does nothing. Throws on malformed text.
    static void OverwriteInstance(std::string_view text);
};

}  // namespace tyrsk
