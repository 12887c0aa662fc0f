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

/// Loads the picture of a map for the component that it is a member of.
class MapPicture : public Tracked {
public:
    /// The name of the picture within "smallmap/".
    static std::string NameOf(const config::SceneTmpl& st, int32_t homeModel);

    /// `show` gets null when there is no such picture. It is not called once another picture has been asked for.
    void Load(const std::string& name, std::function<void(SpritePtr)> show);

private:
    std::string wanted;
};

}  // namespace tyrsk
