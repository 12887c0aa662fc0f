#pragma once

#include <string>
#include <string_view>

#include "engine/ui/Image.h"
#include "gameBase/UIKit/StateImage.h"

namespace tyrsk {

/// The base class of components that show the glow level of an icon.
class IconImageGlowShow : public Component {
public:
    virtual void SetGlow(int glow) = 0;
};

/// Shows an icon with optional overlays: `<Icon>` and `<IconSlot>`. The icon is a sprite of the atlas "icons_atlas_" +
/// type. Setting a value that is already set does nothing.
class IconImage : public Component {
public:
    /// Shows the layout's sprite, or the atlas's sprite "0" if the layout has none.
    static constexpr int kDefaultIcon = 0;
    static constexpr int kNoIcon = -1;

    void SetIcon(std::string_view type, int id);
    void SetIconId(int id) { SetIcon(iconType, id); }
    void SetCorner(int value);
    void SetQuality(int value);
    void SetStrengthenLevel(int value);
    void SetGlow(int value);

    void SetIconIdGlow(int id, int newGlow);
    void SetIcon3(int id, int newGlow, int strengthenLev);
    void SetIcon4(int id, int newCorner, int newGlow, int strengthenLev);
    void SetIcon5(int id, int newCorner, int newQuality, int newGlow, int strengthenLev);
    void SetIcon(std::string_view type, int id, int newCorner, int newQuality, int newGlow, int strengthenLev);

    /// Applies the icon and all overlays again, even if nothing has changed.
    void RefreshShow();
    void SetImageColor(const Color& color);

    int IconId() const { return iconId; }
    const std::string& GetIconType() const { return iconType; }
    Box* rectTransform() const { return Box::Of(GetNode()); }

    /// If the layout does not bind it, the image of the same node is used.
    Ref<Image> iconShowImage;
    Ref<StateImage> cornerShow;
    Ref<StateImage> qualityShow;
    Ref<StateImage> strengthenLevelShow;
    Ref<IconImageGlowShow> glowShow;
    SpritePtr defaultIconSprite;

private:
    DECLARED(IconImage);

    void OnCreate() override { InitImage(); }
    void InitImage();
    void RefreshIcon();
    SpritePtr FindSprite() const;

    std::string iconType;
    int iconId = kDefaultIcon;
    int corner = 0;
    int quality = 0;
    int glow = 0;
    int strengthenLevel = 0;
    bool hadInitedImage = false;
};

}  // namespace tyrsk
