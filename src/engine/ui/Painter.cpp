/*
 * Walks the node tree of a canvas and writes its meshes to a draw list in screen pixels. For each
 * node, PaintNode collects the parts and PaintParts runs their steps: BeginPaint, Paint, the
 * children, then PaintOver. During these steps the parts call back into Clip and Draw, which use
 * the current `state`. Children inherit placement-independent state such as tint and clips, and
 * PaintParts restores the outer state afterwards.
 */
#include "engine/ui/Painter.h"

#include <algorithm>
#include <cmath>

#include "Zevrin.CoreModule/Guarded.h"
#include "engine/render/TexturePages.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CutTriangle.h"
#include "engine/ui/RoundedRect.h"

namespace engine {
namespace {

// Rounds halves upwards for negative values too: 2.5 becomes 3 and -0.5 becomes 0.
Vec2 WholePixels(Vec2 point) {
    return {std::floor(point.x + 0.5f), std::floor(point.y + 0.5f)};
}

/// Transforms the mesh and clips it to the inner side of all edges. Works per triangle: most triangles of a large mesh,
/// such as the dots of a map, lie well inside, around `centre`, and are only copied.
void CutAlong(const auto& edges, const UiMesh& mesh, const auto& placement, Vec2 centre, UiMesh& kept) {
    // The distance from `centre` to the nearest edge, divided by the normal's length because
    // normals are not unit vectors. A triangle with all corners within this distance cannot cross
    // an edge. If `centre` is outside an edge, the value is negative and every triangle is cut.
    float safeRadius = std::numeric_limits<float>::max();
    for (const auto& [normal, offset] : edges) {
        safeRadius = std::min(safeRadius, (glm::dot(centre, normal) - offset) / glm::length(normal));
    }

    thread_local CutTriangle polygon;
    kept.Clear();
    for (size_t run = 0; run < mesh.RunCount(); ++run) {
        const auto [texture, vertices, indices] = mesh.GetRun(run);
        kept.UseTexture(texture);
        for (size_t i = 0; i + 2 < indices.size(); i += 3) {
            std::array corners{vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]]};
            bool safe = true;
            for (Vertex& corner : corners) {
                corner.position = placement(corner.position);
                safe &= glm::distance(corner.position, centre) <= safeRadius;
            }
            polygon.Begin(corners);
            if (!safe) {
                for (const auto& [normal, offset] : edges) polygon.Cut(normal, offset);
            }
            polygon.AddTo(kept);
        }
    }
}

}  // namespace

Rect Painter::Placement::Around(const Rect& area) const {
    const Vec2 center = (*this)(area.Center());
    // The bounding box of the transformed area. An area of 10 by 4 turned by 90 degrees becomes 4
    // wide and 10 high.
    const float width = std::abs(xAxis.x) * area.width + std::abs(yAxis.x) * area.height;
    const float height = std::abs(xAxis.y) * area.width + std::abs(yAxis.y) * area.height;
    return {center.x - width / 2, center.y - height / 2, width, height};
}

void Painter::PaintCanvas(DrawList& list, Node* canvasNode, float pixelsPerUnit) {
    this->list = &list;
    this->pixelsPerUnit = pixelsPerUnit;
    screenCenter = Canvas::WorldToScreen({0, 0, 0});
    const PageRegion& white = TexturePages::Instance().White();
    const UvRect uv = white.Uv();
    whiteTexture = &white.GetTexture();
    // The middle of the white region, so that sampling stays away from its neighbours on the page.
    whiteUv = {(uv.left + uv.right) / 2, (uv.bottom + uv.top) / 2};
    PaintNode(canvasNode, true);
}

void Painter::PaintNode(Node* node, bool isCanvas) {
    // `parts` is one stack for the whole walk. Each node uses the entries from `firstPart` on and
    // removes them at the end, while its children push theirs above.
    const size_t firstPart = parts.size();
    bool drawnApart = false;
    for (Component* component : node->Components()) {
        if (!component->IsLive() || typeid(*component) == typeid(Box)) continue;
        if (typeid(*component) == typeid(Canvas)) {
            // A live canvas below the root is left out here with its whole subtree.
            drawnApart = !isCanvas;
        } else if (auto* part = dynamic_cast<BoxPart*>(component)) {
            parts.push_back(part);
        }
    }
    if (!drawnApart) PaintParts(node, firstPart);
    parts.resize(firstPart);
}

void Painter::PaintParts(Node* node, size_t firstPart) {
    const State outer = state;
    const Mat4 world = node->WorldMatrix();
    state.placement = {Vec2(world[0]), Vec2(world[1]), Vec2(world[3]) + screenCenter};

    const auto each = [&](void (BoxPart::*step)(Painter&)) {
        for (size_t i = firstPart; i < parts.size(); ++i) Guarded("painting", [&] { (parts[i]->*step)(*this); });
    };
    // Must run before the check below, because this step can change the tint and the clip that
    // decide whether the node and its children are painted.
    each(&BoxPart::BeginPaint);
    const bool hasSize = state.placement.xAxis != Vec2(0) && state.placement.yAxis != Vec2(0);
    if (hasSize && state.tint.a > 0 && !list->Clip().IsEmpty()) {
        each(&BoxPart::Paint);
        for (Node* child : node->Children()) {
            if (child->IsActiveInHierarchy()) PaintNode(child, false);
        }
        each(&BoxPart::PaintOver);
    }

    // Undoes only what this node added: with 1 outer clip and 3 now, two are popped. This needs
    // the counts in `state`, so it comes before the restore.
    for (int clip = outer.clips; clip < state.clips; ++clip) list->PopClip();
    edges.resize(outer.edges);
    state = outer;
}

void Painter::Clip(const Rect& area, float cornerRadius) {
    const Placement& placement = state.placement;
    if (cornerRadius <= 0) {
        const Rect pixels = placement.Around(area);
        list->PushClip(Rect::FromMinMax(WholePixels(pixels.Min()), WholePixels(pixels.Max())));
        ++state.clips;
        return;
    }

    // The draw list can only clip to rectangles, so meshes are cut along the edges of a round clip.
    const RoundedRect shape{area, cornerRadius};
    const int segments = shape.Segments(pixelsPerUnit);
    // Each of the four corners has one point more than it has segments: 4 segments give 20 points.
    const int count = 4 * (segments + 1);
    const Vec2 inside = placement(area.Center());
    for (int i = 0; i < count; ++i) {
        const Vec2 from = placement(shape.Point(i, segments, 0));
        const Vec2 along = placement(shape.Point((i + 1) % count, segments, 0)) - from;
        constexpr float kShortestEdgeSquared = 0.01f;
        // Edges shorter than 0.1 pixels are skipped, since points that coincide give no usable
        // normal.
        if (glm::dot(along, along) < kShortestEdgeSquared) continue;
        Vec2 normal{-along.y, along.x};
        // Turns the normal towards the centre, so a mirrored placement also works. A point p is
        // inside if dot(p, normal) is at least the offset.
        if (glm::dot(inside - from, normal) < 0) normal = -normal;
        edges.push_back({normal, glm::dot(from, normal)});
    }
    if (edges.size() == state.edges) {  // the shape is too small to have edges, so hide everything
        list->PushClip({});
        ++state.clips;
    }
    state.edges = edges.size();
}

void Painter::Draw(const UiMesh& mesh, const Rect& bounds, Vec2 snapPoint, CutMesh* kept) {
    Placement placement = state.placement;
    if (!placement.Around(bounds).Overlaps(list->Clip())) return;
    // Snapping is limited to meshes whose axes are parallel to the screen's. A snap point at 10.3
    // moves the whole mesh by -0.3.
    if (placement.xAxis.y == 0 && placement.yAxis.x == 0) {
        const Vec2 point = placement(snapPoint);
        placement.origin += WholePixels(point) - point;
    }
    if (edges.empty()) return Emit(mesh, placement);

    UiMesh& cut = kept ? kept->mesh : clipped;
    // A kept cut is reused while placement and edges are equal. The mesh is not compared, so a
    // caller that changes it must not pass the old CutMesh as it was.
    if (!kept || kept->placement != placement || kept->edges != edges) {
        CutAlong(edges, mesh, placement, placement(bounds.Center()), cut);
    }
    if (kept) {
        kept->placement = placement;
        kept->edges = edges;
    }
    // The cut vertices are already in screen space, so they get the identity placement.
    Emit(cut, Placement{});
}

Color32 Painter::Shade(Color32 color) const {
    // Grey comes before the tint, so a coloured tint still shows on a greyed node.
    if (state.grey) color = Greyed(color);
    return Color32::From(Color{color.r / 255.0f, color.g / 255.0f, color.b / 255.0f, color.a / 255.0f} * state.tint);
}

void Painter::Emit(const UiMesh& mesh, const Placement& placement) {
    const bool shaded = state.grey || state.tint != Color::kWhite;
    for (size_t i = 0; i < mesh.RunCount(); ++i) {
        const auto [texture, vertices, indices] = mesh.GetRun(i);
        if (indices.empty()) continue;
        // Runs without a texture use the white one, and all their vertices get the same white
        // point, so only the vertex colour shows.
        Vertex* out = list->AddTriangles(texture ? texture : whiteTexture, vertices.size(), indices);
        for (const Vertex& vertex : vertices) {
            *out++ = {placement(vertex.position), texture ? vertex.uv : whiteUv,
                      shaded ? Shade(vertex.color) : vertex.color};
        }
    }
}

}  // namespace engine
