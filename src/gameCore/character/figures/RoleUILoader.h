#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class AssetRequest;
class SkeletonGraphic;
}  // namespace engine

namespace tyrsk {

struct BaseRoleSync;

/// The animated figure of a role in a window, `<RoleFigure>`: a person with the role's own face and hair, or a monster.
class RoleUILoader : public Component {
public:
    /// Does not load the figure again if the same role is shown. Null clears the figure.
    void SetRoleData(std::shared_ptr<const BaseRoleSync> role);
    void RefreshSkeleton();
    void RefreshRoleSkeleton();
    void RefreshAnimalSkeleton(int32_t monsterId);
    /// If the figure is still loading, plays the animation after the load.
    void PlayAni(const std::string& name, bool isLoop);

    Ref<SkeletonGraphic> roleSkeleton;

private:
    void ClearFigure();
    void Load(const std::string& figure);
    void OnLoaded(const AssetRequest* request, const std::string& archive, const std::string& asset);

    std::shared_ptr<const BaseRoleSync> roleData;
    std::string aniName;
    uint32_t latestLoad = 0;
    bool isRole = false;
    bool loaded = false;
    bool loop = false;
};

}  // namespace tyrsk
