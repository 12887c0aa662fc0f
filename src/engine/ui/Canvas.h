#pragma once

#include "engine/ui/BoxPart.h"

namespace engine {

/// Which sides of the reference screen must fit into the window when the aspect ratios differ.
enum class CanvasFit { Both, Width, Height };

/// The root of an interface tree. Interface nodes are drawn and receive the pointer only below a live canvas.
///
/// An outermost canvas covers the screen, scaled so that the reference screen fits. A nested canvas is an ordinary box,
/// but it is drawn separately: in its own order, and without the masks and groups above it.
class Canvas final : public BoxPart {
public:
    static constexpr Vec2 kReferenceSize{1280, 720};

    /// The interface's world space is in pixels, with its origin at the centre of the screen.
    static Vec2 WorldToScreen(const Vec3& worldPoint);
    static Vec3 ScreenToWorld(Vec2 screenPoint);

    /// Canvases with a higher total order are drawn later. The total order of a nested canvas includes the orders of
    /// the canvases around it.
    int Order() const { return order; }
    void SetOrder(int order) { this->order = order; }
    int TotalOrder() const;

    CanvasFit Fit() const { return fit; }
    void SetFit(CanvasFit fit);
    /// Screen pixels per interface unit.
    float Scale() const;

    /// The nearest canvas above this one, or null.
    Canvas* Outer() const;

private:
    friend class UiRoot;

    void OnCreate() override { CoverScreen(); }
    void OnEnable() override;
    void OnDisable() override;
    void CoverScreen();

    int order = 0;
    CanvasFit fit = CanvasFit::Both;
};

}  // namespace engine
