#pragma once

#include <vector>

#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Shows the part of a larger picture that fits into its box.
class SmallMapBackground : public Graphic {
public:
    void SetBackgroundSize(float w, float h);
    void SetBackgroundSprite(const SpritePtr& sp) { ChangeLook(backgroundSprite, sp); }
    const SpritePtr& BackgroundSprite() const { return backgroundSprite; }
    /// Moves the visible part so that `pos` is in its centre, as far as the edges of the picture allow.
    void SetShowLocation(Vec2 pos);
    /// The visible part of the picture.
    const Rect& ShowArea() const { return showArea; }

private:
    void BuildMesh(UiMesh& mesh) override;

    Vec2 backgroundSize{1};
    SpritePtr backgroundSprite;
    Rect showArea;
};

/// Draws all dots of the small map as one mesh.
class SmallMapUnitsDraw : public Graphic {
public:
    void BegainDraw() { dots.clear(); }
    /// `p` is relative to the lower left corner, and `rotation` is in degrees. A kind without a sprite is not drawn.
    void Draw(int8_t st, Vec2 p, float rotation);
    void EndDraw() { MarkMeshDirty(); }

    /// The sprites of the dots, by kind of dot (`st`).
    std::vector<SpritePtr> sprites;

private:
    struct Dot {
        const Sprite* sprite;
        Vec2 position;
        float rotation;
    };

    void BuildMesh(UiMesh& mesh) override;

    std::vector<Dot> dots;
};

}  // namespace tyrsk
