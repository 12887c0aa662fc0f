#pragma once

#include "engine/anim/SkeletonHolder.h"
#include "engine/render/Renderer.h"

namespace engine {

/// A skeleton in the world: in its node's x/y plane, at Sprite::kPointsPerWorldUnit.
class SkeletonAnimation : public Renderer, public SkeletonHolder {
public:
    float UnitsPerPoint() const override { return 1 / Sprite::kPointsPerWorldUnit; }
    Bounds LocalBounds() const override;
    void Draw(DrawList& list, const ScreenTransform& toScreen) override;
    void PrefetchForDraw() const override;

    /// Fades the figure as one picture. The alpha of the skeleton's colour is cheaper, but shows piece through piece.
    float opacity = 1;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    DECLARED(SkeletonAnimation);
    struct Piece;
    struct PosedPieces;

    /// Worked out once in a frame, for the figure and its shadow alike.
    std::span<const Piece> PiecesIn(const DrawList& list);

    uint64_t posedFrame_ = 0;
    uint32_t firstPiece_ = 0;
    uint32_t pieceCount_ = 0;
};

}  // namespace engine
