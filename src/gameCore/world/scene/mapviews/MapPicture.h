#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "Zevrin.CoreModule/Lifetime.h"
#include "engine/render/Sprite.h"
#include "gameBase/Prelude.h"

namespace config {
struct SceneTmpl;
}

namespace tyrsk {

/// Loads the picture of a map for the component that has this object as a member.
class MapPicture : public Tracked {
public:
    /// The name of the picture within "smallmap/".
    static std::string NameOf(const config::SceneTmpl& st, int32_t homeModel);

    /// Calls `show` with the picture, or with null when there is none. Does not call it if another picture has been
    /// requested in the meantime.
    void Load(const std::string& name, std::function<void(SpritePtr)> show);

private:
    std::string wanted;
};

}  // namespace tyrsk
