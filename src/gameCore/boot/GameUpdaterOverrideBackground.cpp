/*
 * Replaces the start screen's picture, on Android only, with a PNG from the platform's asset
 * folder. The file is read and made into a sprite before the image component is touched, so an
 * exception on the way leaves the screen as it was.
 */
#include "gameCore/boot/GameUpdaterOverrideBackground.h"

#include "Zevrin.CoreModule/Logger.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Declare.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "engine/ui/Image.h"

namespace tyrsk {

COMPONENT(GameUpdaterOverrideBackground, Component) {
    OPTIONAL(backgroundImage);
    HANDLER(TryOverrideBackgroundImage);
}

void GameUpdaterOverrideBackground::TryOverrideBackgroundImage() {
    if (!Platform::IsAndroid()) return;
    SpritePtr picture;
    try {
        const std::string path = Platform::Instance().assetFolder + "/" + kPictureFile;
        const PictureSource source = PictureSource::FromPng(Files::ReadAllBytes(path));
        source.Read();  // throws for a damaged picture, which must not replace the built-in one
        picture = Sprite::Create(source);
    } catch (const std::exception& error) {
        return Logger::Debug(error.what());
    }
    // The layout may leave the image unbound. Then one is added to this component's own node, and
    // it keeps the picture's proportions.
    if (!backgroundImage) {
        backgroundImage = GetNode()->Add<Image>();
        backgroundImage->SetKeepAspect(true);
    }
    backgroundImage->SetSprite(picture);
}

}  // namespace tyrsk
