#include "gameCore/world/player/numbers/BattleNumDraw.h"

#include <algorithm>
#include <limits>
#include <span>

#include "Zevrin.CoreModule/Random.h"
#include "engine/scene/Time.h"
#include "engine/ui/UiMesh.h"

namespace tyrsk {

float BattleNumMotion::lifeTimePer() const {
    return lifeTime > 0 ? 1 / lifeTime : std::numeric_limits<float>::max();
}

Vec2 BattleNumMotion::UpdatePosition(float t) const {
    return fromPosition + (toPosition - fromPosition) * Vec2(xCurve.Evaluate(t), yCurve.Evaluate(t));
}

float BattleNumMotion::UpdateScale(float t) const {
    return fromScale + (toScale - fromScale) * scaleCurve.Evaluate(t);
}

Vec2 BattleNumMotion::RandomOffset() const {
    return {Random::Range(-randomOffset.x, randomOffset.x), Random::Range(-randomOffset.y, randomOffset.y)};
}

bool BattleNumDraw::PushDraw(const Sprite& sprite, float fontSpace) {
    if (drawCount == glyphs.size()) return false;
    const float left = drawCount == 0 ? 0 : glyphs[drawCount - 1].area.Max().x + fontSpace;
    const Vec2 size = sprite.Size();
    glyphs[drawCount++] = {&sprite, {left, -size.y / 2, size.x, size.y}};
    return true;
}

void BattleNumDraw::Init(Vec2 point, const BattleNumMotion& style) {
    const float width = drawCount == 0 ? 0 : glyphs[drawCount - 1].area.Max().x;
    for (Glyph& glyph : std::span(glyphs).first(drawCount)) glyph.area.x -= width / 2;
    position = point;
    motion = &style;
    motionOffset = Vec2(0);
    scale = style.fromScale;
    color = style.UpdateColor(0);
    endTime = Time::RealPrecise() + style.lifeTime;
}

bool BattleNumDraw::DoUpdate(double curTime) {
    const auto remaining = float(endTime - curTime);
    if (remaining <= 0) return true;
    const float t = std::max(0.0f, 1 - remaining * motion->lifeTimePer());
    motionOffset = motion->UpdatePosition(t);
    scale = motion->UpdateScale(t);
    color = motion->UpdateColor(t);
    return false;
}

void BattleNumDraw::OnDraw(UiMesh& mesh) const {
    const Vec2 anchor = position + motionOffset;
    const Color32 tint = Color32::From(color);
    for (const auto& [sprite, area] : std::span(glyphs).first(drawCount)) {
        mesh.UseTexture(&sprite->GetTexture());
        mesh.AddQuad(Rect::FromMinMax(anchor + area.Min() * scale, anchor + area.Max() * scale), tint,
                     sprite->OuterUv());
    }
}

}  // namespace tyrsk
