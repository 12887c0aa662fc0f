#pragma once

#include <vector>

#include "engine/render/DrawList.h"
#include "engine/ui/UiMesh.h"

namespace engine {

class BoxPart;
class Node;
struct CutMesh;

/// Draws the subtree of a canvas, and carries down it what groups, controls and masks do to their contents.
class Painter {
public:
    void PaintCanvas(DrawList& list, Node* canvasNode, float pixelsPerUnit);

    float PixelsPerUnit() const { return pixelsPerUnit_; }

    // For BoxPart::BeginPaint.

    /// Multiplies every colour. Channels above 1 brighten.
    void Tint(const Color& tint) { state_.tint = state_.tint * tint; }
    /// Takes the colour out of shapes and text. Sprites keep theirs.
    void Desaturate() { state_.grey = true; }
    /// Hides what lies outside a rectangle of the node's space. One with square corners is taken to be upright.
    void Clip(const Rect& area, float cornerRadius);

    // For BoxPart::Paint and PaintOver.

    /// Draws a mesh of the node's space, moved by less than a pixel so that `snapPoint` lies on a whole one. Nothing
    /// is done when `bounds` is out of sight. With `kept`, a mesh that has not moved is not cut again.
    void Draw(const UiMesh& mesh, const Rect& bounds, Vec2 snapPoint, CutMesh* kept = nullptr);
    /// A round clip is in force.
    bool CutsMeshes() const { return !edges_.empty(); }

private:
    friend struct CutMesh;

    /// The side of a line on which dot(point, normal) is at least `offset`, in screen pixels.
    struct HalfPlane {
        Vec2 normal;
        float offset;

        bool operator==(const HalfPlane&) const = default;
    };
    /// From a node's space to screen pixels.
    struct Placement {
        Vec2 xAxis{1, 0}, yAxis{0, 1}, origin{0};

        Vec2 operator()(Vec2 p) const {
            return {origin.x + xAxis.x * p.x + yAxis.x * p.y, origin.y + xAxis.y * p.x + yAxis.y * p.y};
        }
        Rect Around(const Rect& area) const;
        bool operator==(const Placement&) const = default;
    };
    struct State {
        Placement placement;
        Color tint;
        bool grey = false;
        int clips = 0;
        size_t edges = 0;
    };

    void PaintNode(Node* node, bool isCanvas);
    void PaintParts(Node* node, size_t firstPart);
    Color32 Shade(Color32 color) const;
    void Emit(const UiMesh& mesh, const Placement& placement);

    DrawList* list_ = nullptr;
    float pixelsPerUnit_ = 1;
    Vec2 screenCenter_{0};
    const Texture* whiteTexture_ = nullptr;
    Vec2 whiteUv_{0};
    State state_;
    // Stacks that follow the walk.
    std::vector<BoxPart*> parts_;
    std::vector<HalfPlane> edges_;
    UiMesh clipped_;
};

/// What a round clip has left of a mesh. Its owner clears `edges` when the mesh changes.
struct CutMesh {
    std::vector<Painter::HalfPlane> edges;
    Painter::Placement placement;
    UiMesh mesh;
};

}  // namespace engine
