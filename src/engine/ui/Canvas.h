#pragma once

#include "engine/ui/BoxPart.h"

namespace engine {

/// Which of the reference screen's sides a canvas keeps when the window has another shape.
enum class CanvasFit { Both, Width, Height };

/// The top of an interface tree; only what lies under a live canvas is drawn and takes the pointer.
///
/// An outermost canvas covers the screen, scaled so that the reference screen fits. One nested in another is an
/// ordinary box, except that it is drawn apart, in its own order and free of the masks and groups above it.
class Canvas final : public BoxPart {
public:
    static constexpr Vec2 kReferenceSize{1280, 720};

    /// The interface's world has its origin at the centre of the screen and is measured in pixels.
    static Vec2 WorldToScreen(const Vec3& worldPoint);
    static Vec3 ScreenToWorld(Vec2 screenPoint);

    /// A higher order is drawn later. That of a nested canvas counts from the one around it.
    int Order() const { return order_; }
    void SetOrder(int order) { order_ = order; }
    int TotalOrder() const;

    CanvasFit Fit() const { return fit_; }
    void SetFit(CanvasFit fit);
    /// Screen pixels to a unit.
    float Scale() const;

    /// The nearest canvas above this one, or null.
    Canvas* Outer() const;

private:
    friend class UiRoot;

    void OnCreate() override { CoverScreen(); }
    void OnEnable() override;
    void OnDisable() override;
    void CoverScreen();

    int order_ = 0;
    CanvasFit fit_ = CanvasFit::Both;
};

}  // namespace engine
