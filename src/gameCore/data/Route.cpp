#include "gameCore/data/Route.h"

#include <unordered_map>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Events.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/regions/RoleRegion.h"

namespace tyrsk::routes {
namespace {

std::unordered_map<int32_t, Handler>& Table() {
    static std::unordered_map<int32_t, Handler> table;
    return table;
}

}  // namespace

Registration::Registration(int32_t typeCode, Handler handler, const char* messageName) {
    if (!Table().emplace(typeCode, handler).second) {
        throw InvalidOperationError(Format("{0} has two routes", messageName));
    }
}

Handler Find(int32_t typeCode) {
    const auto found = Table().find(typeCode);
    return found != Table().end() ? found->second : nullptr;
}

bool IsPlayerRole(int32_t roleId) {
    return roleId == Cache<RoleRegion>().playerRoleId();
}

void TipKey(std::string_view key) {
    Raise(TipNotice{StringConfig::GetValue(key)});
}

void ErrorTip(std::string_view area, int32_t code) {
    Raise(TipNotice{StringConfig::GetValue(area, code)});
}

bool Refused(std::string_view area, int32_t code) {
    if (code != 0) ErrorTip(area, code);
    return code != 0;
}

bool RefusedAboveZero(std::string_view area, int32_t code) {
    return code > 0 && Refused(area, code);
}

void ShowRecord(std::string_view text, bool collapse) {
    Raise(RecordNotice{std::string(text), collapse});
}

}  // namespace tyrsk::routes
