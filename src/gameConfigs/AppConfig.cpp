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

/// Players paste paths such as D:\game\new into the file. JSON allows no single backslashes, so this turns single and
/// double ones into slashes. Keeps escaped characters, such as \u5f20.
std::string WithSlashes(std::string text) {
    for (size_t i = 0; (i = text.find('\\', i)) != text.npos; ++i) {
        const std::string_view next = std::string_view(text).substr(i + 1);
        if (next.starts_with('u') && next.find_first_not_of("0123456789abcdefABCDEF", 1) > 4) continue;
        const bool isPair = next.starts_with('\\') || next.starts_with('/');
        text.replace(i, isPair ? 2 : 1, "/");
    }
    return text;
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
        Logger::Debug("OverwriteAppConfig [{0}]", kOverrideFile);
        Apply(kOverrideFile, WithSlashes(Files::ReadAllText(kOverrideFile)));
    }
}

void AppConfig::OverwriteInstance(std::string_view text) {
    if (!text.empty()) JsonHelper::Overwrite(text, Instance());
}

}  // namespace tyrsk
