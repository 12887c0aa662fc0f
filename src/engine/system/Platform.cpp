#include "engine/system/Platform.h"

#include <SDL_misc.h>

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Utils.h"
#include "engine/system/Files.h"

namespace engine {

Platform::Platform()
    : dataFolder(UserDataFolder()),
      configFolder(UserConfigFolder()),
      assetFolder(zevrin::Utils::CurrentDirectory() + "/../content/package") {}

std::string Platform::Name() {
    return IsAndroid() ? "Android" : IsIOS() ? "IPhonePlayer" : "WindowsPlayer";
}

std::string Platform::PersistentDataPath() {
    Files::CreateFolder(Instance().dataFolder);
    return Instance().dataFolder;
}

bool Platform::HasNetwork() {
    const auto given = Instance().hasNetwork;
    return given ? *given : IsConnected();
}

void Platform::OpenUrl(const std::string& url) {
    if (!url.starts_with("http://") && !url.starts_with("https://")) {
        zevrin::Logger::Warn("not a web address: {0}", url);
    } else if (Instance().browser) {
        Instance().browser(url);
    }
}

void OpenInDesktopBrowser(const std::string& url) {
    if (SDL_OpenURL(url.c_str()) != 0) zevrin::Logger::Warn("cannot open {0}", url);
}

}  // namespace engine
