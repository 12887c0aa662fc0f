#pragma once

#include "engine/anim/SkeletonHolder.h"
#include "engine/render/Renderer.h"

namespace engine {

/// Draws a skeleton in the world, in its node's x/y plane. Sprite::kPointsPerWorldUnit sets the scale.
class SkeletonAnimation : public Renderer, public SkeletonHolder {
public:
    float UnitsPerPoint() const override { return 1 / Sprite::kPointsPerWorldUnit; }
    Bounds LocalBounds() const override;
    void Draw(DrawList& list, const ScreenTransform& toScreen) override;
    void PrefetchForDraw() const override;

    /// Fades the figure as one image. Changing the alpha of the skeleton's colour is faster, but then covered pieces
    /// show through.
    float opacity = 1;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    DECLARED(SkeletonAnimation);
    struct Piece;
    struct PosedPieces;

    /// Returns the figure's sprites in their present positions. Computes them only once per frame, although the figure
    /// may be drawn twice, for itself and for its shadow.
    std::span<const Piece> PiecesIn(const DrawList& list);

    uint64_t posedFrame = 0;
    uint32_t firstPiece = 0;
    uint32_t pieceCount = 0;
};

}  // namespace engine
