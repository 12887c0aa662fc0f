#include "engine/scene/Declare.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/SpriteGraphics.h"
#include "gameBase/UIKit/StateImage.h"

namespace tyrsk {

/// Colours the node's BorderImage by the glow. 0 and unknown values make it transparent.
class IconImageBorderGlow : public IconImageGlowShow {
public:
    void SetGlow(int glow) override {
        if (auto* border = GetNode()->Get<BorderImage>())
            border->SetColor(glow > 0 && glow < std::ssize(glowColors) ? glowColors[glow] : Color{0, 0, 0, 0});
    }

    std::vector<Color> glowColors = {
        {0, 0, 0, 1}, {0.2f, 1, 0.1f, 1}, {0.1f, 0.5f, 1, 1}, {1, 0.5f, 1, 1}, {1, 0.75f, 0.35f, 1}};
};

class IconImageStateImageGlow : public IconImageGlowShow {
public:
    void SetGlow(int glow) override { GetNode()->Require<StateImage>()->SetState(glow); }
};

COMPONENT(IconImageBorderGlow, IconImageGlowShow) {
    FIELD(glowColors);
}

COMPONENT(IconImageStateImageGlow, IconImageGlowShow) {}

}  // namespace tyrsk
