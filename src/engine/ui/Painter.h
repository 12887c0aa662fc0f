#pragma once

#include <vector>

#include "engine/render/DrawList.h"
#include "engine/ui/UiMesh.h"

namespace engine {

class BoxPart;
class Node;
struct CutMesh;

/// Draws the subtree of a canvas. Applies the tints and clips of groups, controls and masks to everything below them,
/// except nested canvases.
class Painter {
public:
    void PaintCanvas(DrawList& list, Node* canvasNode, float pixelsPerUnit);

    float PixelsPerUnit() const { return pixelsPerUnit; }

    // Call these from BoxPart::BeginPaint.

    /// Multiplies all colours by `tint`. Channels above 1 brighten.
    void Tint(const Color& tint) { state.tint = state.tint * tint; }
    /// Turns shapes and text grey. Sprites keep their colours.
    void Desaturate() { state.grey = true; }
    /// Hides everything outside a rectangle in the node's space. Without a corner radius, it clips to the rectangle's
    /// bounding box on the screen.
    void Clip(const Rect& area, float cornerRadius);

    // Call these from BoxPart::Paint and PaintOver.

    /// Draws a mesh in the node's space. If the mesh is not rotated, moves it by less than a pixel, so that `snapPoint`
    /// lies on a whole pixel. Skips the mesh when `bounds` is not visible. `kept` caches the clipped mesh until the
    /// mesh moves or the clip changes.
    void Draw(const UiMesh& mesh, const Rect& bounds, Vec2 snapPoint, CutMesh* kept = nullptr);
    /// Whether a round clip is active, so that meshes must be cut.
    bool CutsMeshes() const { return !edges.empty(); }

private:
    friend struct CutMesh;

    /// The side of a line where dot(point, normal) is at least `offset`, in screen pixels.
    struct HalfPlane {
        Vec2 normal;
        float offset;

        bool operator==(const HalfPlane&) const = default;
    };
    /// Converts from a node's space to screen pixels.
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

    DrawList* list = nullptr;
    float pixelsPerUnit = 1;
    Vec2 screenCenter{0};
    const Texture* whiteTexture = nullptr;
    Vec2 whiteUv{0};
    State state;
    // Stacks that grow and shrink while the tree is drawn.
    std::vector<BoxPart*> parts;
    std::vector<HalfPlane> edges;
    UiMesh clipped;
};

/// Caches a mesh that was cut by a round clip. Its owner clears `edges` when the mesh changes.
struct CutMesh {
    std::vector<Painter::HalfPlane> edges;
    Painter::Placement placement;
    UiMesh mesh;
};

}  // namespace engine
