#include "gameBase/archives/ABObjectCacheSetting.h"

#include "Zevrin.CoreModule/DataCore/Json.h"
#include "Zevrin.CoreModule/DataCore/Reflect.h"
#include "Zevrin.CoreModule/Logger.h"
#include "gameBase/Prelude.h"

REFLECT(tyrsk::ABObjectCacheSetting);

namespace tyrsk {

const ABObjectCacheRule ABObjectCacheRule::Default{};

void ABObjectCacheSetting::LoadConfig(std::string_view text) {
    if (text.empty()) return;
    try {
        JsonHelper::Overwrite(text, *this);
    } catch (const std::exception& error) {
        Logger::Error(error);
    }
}

const ABObjectCacheRule& ABObjectCacheSetting::GetRule(std::string_view abName) const {
    for (const ABObjectCacheRule& rule : rules) {
        if (rule.IsMatch(abName)) return rule;
    }
    return ABObjectCacheRule::Default;
}

}  // namespace tyrsk
