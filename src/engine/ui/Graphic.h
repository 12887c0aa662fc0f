#pragma once

#include <memory>

#include "engine/ui/BoxPart.h"
#include "engine/ui/UiMesh.h"

namespace engine {

struct CutMesh;

/// Something drawn in a box. On its own it draws nothing and only catches the pointer.
///
/// The mesh is built when it is about to be drawn, and again after MarkMeshDirty or a change of the box's rectangle or
/// of the screen's scale. An upright graphic is drawn with its box's bottom left corner on a whole pixel.
class Graphic : public BoxPart {
public:
    const Color& GetColor() const { return color_; }
    void SetColor(const Color& color);
    void SetAlpha(float alpha) { SetColor(color_.WithAlpha(alpha)); }

    /// Whether the pointer stops here. True unless a subclass or the layout says otherwise.
    bool IsHitTarget() const { return hitTarget_; }
    void SetHitTarget(bool hitTarget) { hitTarget_ = hitTarget; }
    /// Whether a local point is on the graphic.
    virtual bool Covers(Vec2 point) const { return LocalRect().Contains(point); }

    Rect LocalRect() const { return GetBox()->LocalRect(); }
    void MarkMeshDirty() { meshDirty_ = true; }
    bool IsMeshDirty() const { return meshDirty_; }
    /// Brought up to date first.
    const UiMesh& Mesh();

    void Paint(Painter& painter) override;

protected:
    /// Fills the empty mesh, in local space. Applying GetColor is up to the override.
    virtual void BuildMesh(UiMesh&) {}
    /// Screen pixels to a unit of the canvas, as last drawn.
    float PixelsPerUnit() const { return pixelsPerUnit_; }

    /// For setters: stores a value that differs and marks the mesh dirty. Returns whether it differed.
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
    std::shared_ptr<CutMesh> cut_;  ///< only beneath a round mask
};

}  // namespace engine
