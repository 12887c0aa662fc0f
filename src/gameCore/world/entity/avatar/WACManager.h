#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string_view>

#include "Zevrin.CoreModule/Lifetime.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/Prelude.h"

namespace engine {
struct AnimatorController;
class AssetRequest;
}  // namespace engine

namespace tyrsk {

/// The animator controllers of the weapon types, loaded once at start-up.
class WACManager : public Singleton<WACManager>, public Tracked {
public:
    static constexpr const char* kAbName = "abfixed/global/role_ac";
    /// The name of a controller is this prefix and the weapon type.
    static constexpr std::string_view kPrefix = "ac_weapon_";

    static bool HadInstance() { return TryInstance() != nullptr; }

    void LoadAllWeaponsAC();
    /// Null if the weapon type has no controller.
    std::shared_ptr<const AnimatorController> GetWeaponAC(int32_t weaponType) const;

private:
    void OnLoaded(const AssetRequest* request);

    std::map<int32_t, std::shared_ptr<const AnimatorController>> weaponCaches;
};

}  // namespace tyrsk
