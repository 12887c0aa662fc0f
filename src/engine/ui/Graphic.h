#pragma once

#include <memory>

#include "engine/ui/BoxPart.h"
#include "engine/ui/UiMesh.h"

namespace engine {

struct CutMesh;

/// Base class of components that draw a mesh in their box. A plain Graphic is invisible and only receives the pointer.
///
/// The mesh is built before drawing. It is rebuilt after MarkMeshDirty, and when the box's rectangle, its padding or
/// the screen scale changes. The bottom left corner of an upright graphic is rounded to a whole pixel.
class Graphic : public BoxPart {
public:
    const Color& GetColor() const { return color_; }
    void SetColor(const Color& color);
    void SetAlpha(float alpha) { SetColor(color_.WithAlpha(alpha)); }

    /// Whether the graphic receives the pointer. True by default; subclasses and layouts may change it.
    bool IsHitTarget() const { return hitTarget_; }
    void SetHitTarget(bool hitTarget) { hitTarget_ = hitTarget; }
    /// Whether a local point is on the graphic.
    virtual bool Covers(Vec2 point) const { return LocalRect().Contains(point); }

    Rect LocalRect() const { return GetBox()->LocalRect(); }
    void MarkMeshDirty() { meshDirty_ = true; }
    bool IsMeshDirty() const { return meshDirty_; }
    /// Rebuilds the mesh first if necessary.
    const UiMesh& Mesh();

    void Paint(Painter& painter) override;

protected:
    /// Fills the empty mesh, in local space. An override must apply GetColor itself.
    virtual void BuildMesh(UiMesh&) {}
    /// Screen pixels per canvas unit, as of the last drawing.
    float PixelsPerUnit() const { return pixelsPerUnit_; }

    /// For setters: stores the value and marks the mesh dirty, if it has changed. Returns whether it has.
    template <class T>
    bool ChangeLook(T& field, const T& value) {
        if (field == value) return false;
        field = value;
        return meshDirty_ = true;
    }

private:
    Color color_;
    bool hitTarget_ = true;
    bool meshDirty_ = true;
    float pixelsPerUnit_ = 1;
    Rect builtFor_;
    Insets builtPadding_;
    Rect bounds_;
    UiMesh mesh_;
    std::shared_ptr<CutMesh> cut_;  ///< only below a round mask
};

}  // namespace engine
