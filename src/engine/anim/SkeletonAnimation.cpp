/*
 * Draws figures as textured quads in world space. PiecesIn poses the skeleton the first time it is
 * needed in a frame and appends the sprites to one list shared by all figures; later calls in that
 * frame reuse the same slice. Draw scales the slice to world units and passes it on in runs. The
 * animation advances only while the component is enabled.
 */
#include "engine/anim/SkeletonAnimation.h"

#include <algorithm>

#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Prefetch.h"

namespace engine {

COMPONENT(SkeletonAnimation, Renderer) {
    PROPERTY(data, GetSkeletonData, SetSkeletonData);
    FIELD_AS(skin, skeleton.startingSkin);
    FIELD_AS(animation, skeleton.startingAnimation);
    FIELD_AS(color, skeleton.color);
    FIELD_AS(grey, skeleton.grey);
    FIELD_AS(timeScale, skeleton.timeScale);
}

Bounds SkeletonAnimation::LocalBounds() const {
    const SkeletonData* data = skeleton.Data().get();
    if (!data) return {};
    // The box covers the figure in all clips and skins, so it need not follow the animation.
    return {data->bounds.min / Sprite::kPointsPerWorldUnit, data->bounds.max / Sprite::kPointsPerWorldUnit};
}

struct SkeletonAnimation::Piece {
    Frame2D quad;  ///< its origin is the sprite's bottom left corner, its axes are the edges
    Color32 color;
    BlendMode blend;
    const Sprite* sprite;
};

/// The pieces of all figures that were drawn in the present frame.
struct SkeletonAnimation::PosedPieces : Singleton<PosedPieces> {
    uint64_t frame = 0;
    std::vector<Piece> all;
};

std::span<const SkeletonAnimation::Piece> SkeletonAnimation::PiecesIn(const DrawList& list) {
    PosedPieces& posed = PosedPieces::Instance();
    // The first figure drawn in a new frame empties the list for all of them.
    if (std::exchange(posed.frame, list.FrameId()) != list.FrameId()) posed.all.clear();
    if (posedFrame != list.FrameId()) {
        // An index, because the list may move in memory as it grows. If other figures have added
        // 12 pieces and this one adds 5, its slice is 12 to 16.
        firstPiece = uint32_t(posed.all.size());
        skeleton.ForEachPiece([&](const Sprite& sprite, const Frame2D& frame, Color32 color, BlendMode blend) {
            posed.all.push_back({frame.Covering(sprite.Bounds()), color, blend, &sprite});
        });
        pieceCount = uint32_t(posed.all.size()) - firstPiece;
        posedFrame = list.FrameId();
    }
    // The span is valid only until another figure adds its pieces.
    return std::span(posed.all).subspan(firstPiece, pieceCount);
}

void SkeletonAnimation::Draw(DrawList& list, const ScreenTransform& toScreen) {
    const ScreenTransform figure = toScreen.Scaled(1 / Sprite::kPointsPerWorldUnit);
    const std::span<const Piece> pieces = PiecesIn(list);
    if (opacity < 1) list.BeginFadedGroup(opacity);
    for (auto piece = pieces.begin(); piece != pieces.end();) {
        const Texture* texture = &piece->sprite->GetTexture();
        const BlendMode blend = piece->blend;
        // Only neighbours are joined, which keeps the order from back to front: with one blend
        // mode, textures A, A, B, A give three runs.
        const auto runEnd = std::find_if(piece, pieces.end(), [&](const Piece& other) {
            return &other.sprite->GetTexture() != texture || other.blend != blend;
        });
        for (Vertex* out = list.AddQuads(texture, size_t(runEnd - piece), blend); piece != runEnd; ++piece, out += 4) {
            const auto& [across, up, corner] = piece->quad;
            figure.WriteQuad(out, corner, across, up, piece->sprite->OuterUv(), piece->color);
        }
    }
    if (opacity < 1) list.EndFadedGroup();
}

void SkeletonAnimation::PrefetchForDraw() const {
    Prefetch<1>(&posedFrame);
    skeleton.PrefetchLooks();
}

void SkeletonAnimation::OnCreate() {
    // SetData starts only with the names known when it is called, so this covers names that were
    // set after the data.
    skeleton.Initialize();
}

void SkeletonAnimation::OnEnable() {
    Renderer::OnEnable();
    StartPlaying();
}

void SkeletonAnimation::OnDisable() {
    Renderer::OnDisable();
    StopPlaying();
}

}  // namespace engine
