#pragma once

#include <memory>

#include "engine/ui/BoxPart.h"
#include "engine/ui/UiMesh.h"

namespace engine {

struct CutMesh;

/// Base class of components that draw a mesh in their box. A plain Graphic is invisible and only receives the pointer.
///
/// The mesh is built before drawing. It is rebuilt after MarkMeshDirty, and when the box's rectangle, its padding or
/// the screen scale changes. If the graphic is not rotated, its bottom left corner is drawn on a whole pixel.
class Graphic : public BoxPart {
public:
    const Color& GetColor() const { return color; }
    void SetColor(const Color& color);
    void SetAlpha(float alpha) { SetColor(color.WithAlpha(alpha)); }

    /// Whether the graphic receives the pointer. True by default; subclasses and layouts may change it.
    bool IsHitTarget() const { return hitTarget; }
    void SetHitTarget(bool hitTarget) { this->hitTarget = hitTarget; }
    /// Whether a local point is on the graphic.
    virtual bool Covers(Vec2 point) const { return LocalRect().Contains(point); }

    Rect LocalRect() const { return GetBox()->LocalRect(); }
    void MarkMeshDirty() { meshDirty = true; }
    bool IsMeshDirty() const { return meshDirty; }
    /// Returns the mesh, and rebuilds it first if necessary.
    const UiMesh& Mesh();

    void Paint(Painter& painter) override;

protected:
    /// Overrides add their triangles to the empty mesh, in local space. They must apply GetColor themselves.
    virtual void BuildMesh(UiMesh&) {}
    /// Screen pixels per canvas unit, as of the last drawing.
    float PixelsPerUnit() const { return pixelsPerUnit; }

    /// For setters: if `value` differs from `field`, stores it, marks the mesh dirty and returns true.
    template <class T>
    bool ChangeLook(T& field, const T& value) {
        if (field == value) return false;
        field = value;
        return meshDirty = true;
    }

private:
    Color color;
    bool hitTarget = true;
    bool meshDirty = true;
    float pixelsPerUnit = 1;
    Rect builtFor;
    Insets builtPadding;
    Rect bounds;
    UiMesh mesh;
    std::shared_ptr<CutMesh> cut;  ///< only for drawing inside a round mask
};

}  // namespace engine
