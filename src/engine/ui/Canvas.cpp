#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/render/Screen.h"
#include "engine/scene/Declare.h"
#include "engine/ui/PointerRouter.h"
#include "engine/ui/UiRoot.h"

namespace engine {

ENUM_NAMES(CanvasFit, Both, Width, Height)

COMPONENT(Canvas, BoxPart) {
    PROPERTY(order, Order, SetOrder);
    PROPERTY(fit, Fit, SetFit);
}

Vec2 Canvas::WorldToScreen(const Vec3& worldPoint) {
    return Vec2(worldPoint) + Screen::Size() / 2.0f;
}

Vec3 Canvas::ScreenToWorld(Vec2 screenPoint) {
    return {screenPoint - Screen::Size() / 2.0f, 0};
}

Canvas* Canvas::Outer() const {
    const Node* parent = GetNode()->Parent();
    return parent ? parent->FindInParents<Canvas>() : nullptr;
}

int Canvas::TotalOrder() const {
    const Canvas* outer = Outer();
    return order + (outer ? outer->TotalOrder() : 0);
}

void Canvas::SetFit(CanvasFit fit) {
    this->fit = fit;
    if (IsCreated()) CoverScreen();
}

float Canvas::Scale() const {
    if (const Canvas* outer = Outer()) return outer->Scale();
    const Vec2 ratio = glm::max(Screen::Size(), Vec2(1)) / kReferenceSize;
    switch (fit) {
        case CanvasFit::Width: return ratio.x;
        case CanvasFit::Height: return ratio.y;
        default: return std::min(ratio.x, ratio.y);
    }
}

void Canvas::OnEnable() {
    UiRoot::Instance().canvases.push_back(this);
    PointerRouter::Instance();  // creates the router, which then handles the input
    CoverScreen();
}

void Canvas::OnDisable() {
    if (UiRoot* root = UiRoot::TryInstance()) std::erase(root->canvases, this);
}

void Canvas::CoverScreen() {
    if (Outer()) return;
    const float scale = Scale();
    Node* node = GetNode();
    if (node->LocalScale() != Vec3(scale)) node->SetLocalScale(scale);
    Box* box = GetBox();
    box->SetAnchor({0.5f, 0.5f});
    box->SetSize(Screen::Size() / scale);
}

}  // namespace engine
