#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class Image;
}

namespace tyrsk {

/// Lets a distribution channel brand the start screen of its Android package with a picture of its own.
class GameUpdaterOverrideBackground : public Component {
public:
    /// The picture's name among the package's assets.
    static constexpr char kPictureFile[] = "quab41.png";

    /// Without a readable picture the reason is logged and nothing changes.
    void TryOverrideBackgroundImage();

private:
    DECLARED(GameUpdaterOverrideBackground);
    void OnCreate() override { TryOverrideBackgroundImage(); }

    Ref<Image> backgroundImage;
};

}  // namespace tyrsk
