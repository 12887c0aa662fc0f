#include "engine/ui/Image.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"

namespace engine {

ENUM_NAMES(FillMode, LeftToRight, RightToLeft, BottomToTop, TopToBottom, Clockwise, Anticlockwise)

COMPONENT(Image, Graphic) {
    PROPERTY(sprite, GetSprite, SetSprite);
    PROPERTY(fillAmount, FillAmount, SetFillAmount);
    PROPERTY(fillMode, GetFillMode, SetFillMode);
    PROPERTY(grey, IsGrey, SetGrey);
    PROPERTY(keepAspect, KeepsAspect, SetKeepAspect);
}

void Image::SetSprite(const SpritePtr& sprite) {
    const Vec2 before = this->sprite ? this->sprite->Size() : Vec2(0);
    ChangeLook(this->sprite, sprite);
    if (before != (this->sprite ? this->sprite->Size() : Vec2(0))) MarkSizeDirty();
}

void Image::BuildMesh(UiMesh& mesh) {
    AddSprite(mesh, GetColor());
    CutToFill(mesh);
}

void Image::AddSprite(UiMesh& mesh, Color color) const {
    if (!sprite) return;
    Rect area = LocalRect();
    if (keepAspect) {
        const Vec2 room = area.Size() / sprite->Size();
        const Vec2 half = sprite->Size() * std::min(room.x, room.y) / 2.0f;
        area = Rect::FromMinMax(area.Center() - half, area.Center() + half);
    }
    const Sprite& shown = sprite->ForWidth(area.width * PixelsPerUnit());
    mesh.AddSprite(grey ? shown.Grey() : shown, area, Color32::From(color));
}

Rect Image::FilledRect() const {
    const Rect all = LocalRect();
    const Vec2 part = all.Size() * fillAmount;
    switch (fillMode) {
        case FillMode::LeftToRight: return {all.x, all.y, part.x, all.height};
        case FillMode::RightToLeft: return {all.x + all.width - part.x, all.y, part.x, all.height};
        case FillMode::BottomToTop: return {all.x, all.y, all.width, part.y};
        case FillMode::TopToBottom: return {all.x, all.y + all.height - part.y, all.width, part.y};
        default: return all;
    }
}

void Image::CutToFill(UiMesh& mesh) const {
    if (fillAmount >= 1) return;
    if (fillAmount <= 0) return mesh.Clear();
    const Rect area = FilledRect();
    const auto keep = [](UiMesh& part, Vec2 from, Vec2 towards) { part.Cut(towards, glm::dot(from, towards)); };
    if (!IsRadial()) {
        for (const Vec2 axis : {Vec2(1, 0), Vec2(0, 1)}) {
            keep(mesh, area.Min(), axis);
            keep(mesh, area.Max(), -axis);
        }
        return;
    }

    // Cut the two halves of a radial fill separately: each half is convex, but the whole may not be.
    const float turn = fillMode == FillMode::Clockwise ? 1 : -1;
    const float angle = 2 * kPi * fillAmount;
    const Vec2 firstHalf{turn, 0};
    const Vec2 behindHand{-turn * std::cos(angle), std::sin(angle)};
    if (fillAmount <= 0.5f) {
        keep(mesh, area.Center(), firstHalf);
        keep(mesh, area.Center(), behindHand);
        return;
    }
    thread_local UiMesh secondHalf;  // reuses its memory, because a cooldown is rebuilt in every frame
    secondHalf = mesh;
    keep(mesh, area.Center(), firstHalf);
    keep(secondHalf, area.Center(), -firstHalf);
    keep(secondHalf, area.Center(), behindHand);
    mesh.Append(secondHalf);
}

}  // namespace engine
