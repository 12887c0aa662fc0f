#pragma once

#include <array>
#include <cstdint>

#include "engine/render/Sprite.h"
#include "engine/scene/Curve.h"
#include "gameBase/Prelude.h"

namespace engine {
class UiMesh;
}

namespace tyrsk {

/// How a floating number moves, grows and fades. `t` is the elapsed part of its lifetime, from 0 to 1. The values of
/// the curves may be outside this range.
struct BattleNumMotion {
    float lifeTimePer() const;
    Vec2 UpdatePosition(float t) const;
    float UpdateScale(float t) const;
    Color UpdateColor(float t) const { return color.Evaluate(t); }
    Vec2 RandomOffset() const;

    float lifeTime = 0.6f;
    Vec2 randomOffset{20, 20};
    Vec2 fromPosition{0, 0};
    Vec2 toPosition{120, 50};
    Curve xCurve = Curve::Linear({{0, 0}, {1, 1}});
    Curve yCurve = xCurve;
    float fromScale = 1;
    float toScale = 2.5f;
    Curve scaleCurve = xCurve;
    Gradient color;
};

/// One floating row of digits and pictures. The sprites and the motion must exist longer than the row.
class BattleNumDraw {
public:
    /// The maximum number of digits in a row. One picture may precede them.
    static constexpr uint8_t MAX_DRAW_COUNT = 9;

    /// Appends a sprite. Returns false when the row is full.
    bool PushDraw(const Sprite& sprite, float fontSpace);
    /// Centres the row on `point` and starts its life.
    void Init(Vec2 point, const BattleNumMotion& style);
    /// Returns true when the row's lifetime is over.
    bool DoUpdate(double curTime);
    void OnDraw(UiMesh& mesh) const;

private:
    struct Glyph {
        const Sprite* sprite = nullptr;
        Rect area;
    };

    std::array<Glyph, MAX_DRAW_COUNT + 1> glyphs;
    uint8_t drawCount = 0;
    const BattleNumMotion* motion = nullptr;
    Vec2 position{0};
    Vec2 motionOffset{0};
    float scale = 1;
    Color color;
    double endTime = 0;
};

}  // namespace tyrsk
