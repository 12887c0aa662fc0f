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

/// The animated figure of a role in a window, `<RoleFigure>`: dressed in its head parts, or the monster that it is.
class RoleUILoader : public Component {
public:
    /// Does nothing for the role that is shown already. Null clears the figure.
    void SetRoleData(std::shared_ptr<const BaseRoleSync> role);
    void RefreshSkeleton();
    void RefreshRoleSkeleton();
    void RefreshAnimalSkeleton(int32_t monsterId);
    /// Before the figure has arrived, the last request is kept for it.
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
