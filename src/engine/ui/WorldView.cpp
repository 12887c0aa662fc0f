/*
 * Shows scene renderers inside the interface by turning them into triangles of a graphic. Each
 * paint rebuilds the mesh: the live renderers below the node draw into a private draw list in the
 * box's space, and its batches are then copied into the mesh with their textures and tint.
 */
#include "engine/ui/WorldView.h"

#include <algorithm>
#include <glm/matrix.hpp>

#include "engine/layout/Element.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Declare.h"
#include "engine/ui/BoxElement.h"

namespace engine {

COMPONENT(WorldView, Graphic) {}

ELEMENT(WorldView) {
    AddBox(element);
    element.Add<WorldView>();
}

void WorldView::Paint(Painter& painter) {
    MarkMeshDirty();
    Graphic::Paint(painter);
}

void WorldView::BuildMesh(UiMesh& mesh) {
    const Mat4 own = GetNode()->WorldMatrix();
    // A node scaled to zero on an axis has no inverse, so the mesh gets no triangles.
    if (glm::determinant(own) == 0) return;
    GetNode()->CollectInChildren(renderers);
    // Renderers with equal layer and order keep the order in which they were collected.
    std::ranges::stable_sort(renderers, {},
                             [](const Renderer* r) { return std::pair(r->GetSortingLayer(), r->SortingOrder()); });

    const ScreenTransform toBox = ScreenTransform{} * glm::inverse(own);
    drawn.Reset({});
    for (Renderer* renderer : renderers) {
        if (renderer->IsLive()) renderer->Draw(drawn, toBox * renderer->GetNode()->WorldMatrix());
    }

    const Color32 tint = Color32::From(GetColor());
    for (size_t batch = 0; batch < drawn.DrawCallCount(); ++batch) {
        mesh.UseTexture(drawn.Batches()[batch].texture.get());
        // Batch indices count from the batch's first vertex, but the run may already hold
        // vertices: with 4 of them, index 2 becomes 6.
        const uint32_t first = mesh.VertexCount();
        for (const Vertex& vertex : drawn.VerticesOf(batch))
            mesh.AddVertex(vertex.position, vertex.color * tint, vertex.uv);
        const auto indices = drawn.IndicesOf(batch);
        for (size_t i = 0; i + 2 < indices.size(); i += 3) {
            mesh.AddTriangle(first + indices[i], first + indices[i + 1], first + indices[i + 2]);
        }
    }
}

}  // namespace engine
