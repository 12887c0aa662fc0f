#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class Image;
}

namespace tyrsk {

/// Shows a distribution channel's own picture on the start screen of its Android package.
class GameUpdaterOverrideBackground : public Component {
public:
    /// The picture's file name in the package's assets.
    static constexpr char kPictureFile[] = "quab41.png";

    /// Without a readable picture, logs the reason and changes nothing.
    void TryOverrideBackgroundImage();

private:
    DECLARED(GameUpdaterOverrideBackground);
    void OnCreate() override { TryOverrideBackgroundImage(); }

    Ref<Image> backgroundImage;
};

}  // namespace tyrsk
