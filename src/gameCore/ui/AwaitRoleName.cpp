#include "gameCore/ui/AwaitRoleName.h"

#include <utility>

#include "engine/scene/Routine.h"
#include "engine/scene/Time.h"
#include "engine/text/RichText.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {
namespace {

Routine TellWhenKnown(int32_t roleId, std::function<void(const std::string&)> tell) {
    constexpr double kPatience = 10;
    const DataPool& pool = DataPool::Instance();
    const double end = Time::RealPrecise() + kPatience;
    co_await Until([&pool, roleId, end] { return pool.TryGetRoleName(roleId) || Time::RealPrecise() >= end; });
    const std::string* name = pool.TryGetRoleName(roleId);
    tell(name ? AsWritten(*name) : "");
}

}  // namespace

void AwaitRoleName(int32_t roleId, std::function<void(const std::string&)> tell) {
    DataPool::Instance().RequestRoleName(roleId);
    if (const auto ui = GameUI::Instance()) RunRoutine(ui.Get(), TellWhenKnown(roleId, std::move(tell)));
}

}  // namespace tyrsk
