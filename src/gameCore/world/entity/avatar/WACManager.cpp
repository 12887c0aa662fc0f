#include "gameCore/world/entity/avatar/WACManager.h"

#include "Zevrin.CoreModule/Strings.h"
#include "engine/anim/AnimatorController.h"
#include "gameBase/archives/ABManager.h"

namespace tyrsk {

void WACManager::LoadAllWeaponsAC() {
    ABManager& archives = ABManager::Instance();
    if (!archives.ExistAB(kAbName)) return;
    archives.Load(kAbName, ABLoadType::AllAnimationController, this,
                  [this](const AssetRequest* request) { OnLoaded(request); });
}

void WACManager::OnLoaded(const AssetRequest* request) {
    if (!request) return;
    for (const Asset& asset : request->AllAssets()) {
        const std::string_view name = asset.Name();
        if (!name.starts_with(kPrefix)) continue;
        if (const auto type = TryParseInt(name.substr(kPrefix.size()))) {
            weaponCaches.emplace(*type, asset.As<AnimatorController>());
        }
    }
}

std::shared_ptr<const AnimatorController> WACManager::GetWeaponAC(int32_t weaponType) const {
    const auto found = weaponCaches.find(weaponType);
    return found == weaponCaches.end() ? nullptr : found->second;
}

}  // namespace tyrsk
