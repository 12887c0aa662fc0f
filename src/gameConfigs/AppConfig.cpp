#include "gameConfigs/AppConfig.h"

#include "Zevrin.CoreModule/DataCore/Json.h"
#include "Zevrin.CoreModule/DataCore/Reflect.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/assets/Resources.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"

REFLECT(tyrsk::AppConfig);

namespace tyrsk {
namespace {

using namespace engine;
using namespace zevrin;

constexpr char kOverrideFile[] = "./appConfig.json";

const char* BuiltInTextName() {
    switch (Platform::Kind()) {
        case PlatformKind::Windows: return "appConfig-win";
        case PlatformKind::Android: return "appConfig-android";
        case PlatformKind::IOS: return "appConfig-ios";
    }
    return "appConfig";
}

void Apply(std::string_view source, std::string_view text) {
    try {
        AppConfig::OverwriteInstance(text);
    } catch (const FormatError& error) {
        Logger::Error("{0}: {1}", source, error.what());
    }
}

}  // namespace

AppConfig& AppConfig::Instance() {
    return Runtime::Current().Get<AppConfig>();
}

void AppConfig::InitInstance() {
    const char* name = BuiltInTextName();
    if (const auto asset = Resources::Load<TextAsset>(name)) {
        Logger::Debug("InitAppConfig! [Resources/{0}]", name);
        Apply(name, asset->text);
    } else {
        Logger::Error("InitAppConfig failed! [Resources/{0}]", name);
    }

    if (Platform::IsWindows() && Files::Exists(kOverrideFile)) {
        Apply(kOverrideFile, Files::ReadAllText(kOverrideFile));
        Logger::Debug("OverwriteAppConfig [{0}]", kOverrideFile);
    }
}

void AppConfig::OverwriteInstance(std::string_view text) {
    if (!text.empty()) JsonHelper::Overwrite(text, Instance());
}

}  // namespace tyrsk
