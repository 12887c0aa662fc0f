#include "gameCore/login/sdk/SDKForDefault.h"

#include "Zevrin.CoreModule/Errors.h"
#include "engine/scene/Engine.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {

void SDKForDefault::Pay(const std::string&, const std::string&, int64_t, const std::string&, const std::string&,
                        const std::string&) {
    Tip::Show(StringConfig::GetValue("E_Client_15"));
}

void SDKForDefault::RestartApp() {
    Engine::Instance().Quit();
}

void SDKForDefault::NotImplemented(const char* operation) {
    throw NotImplementedError(Format("{0} is not available on this platform", operation));
}

}  // namespace tyrsk
