// The part of Box that measures content and lays out the tree. Preferred sizes are measured from the leaves up, final
// sizes are assigned from the top down, widths before heights. Only the paths to changed boxes are visited.

#include <algorithm>

#include "engine/ui/Arranger.h"
#include "engine/ui/Box.h"
#include "engine/ui/UiRoot.h"

namespace engine {
namespace {

/// The maximum number of layout passes for one change. Without it, a resize handler that requests a new layout each
/// time would cause endless passes.
constexpr int kMaxPasses = 6;

Arranger* ArrangerOf(const Node* node) {
    Arranger* arranger = node->Get<Arranger>();
    return arranger && arranger->IsEnabled() ? arranger : nullptr;
}

}  // namespace

bool Box::IsShown() const {
    const Node* node = GetNode();
    if (node->IsActiveInHierarchy()) return true;
    const bool isTemplate = node->IsDormant() && !(node->Parent() && node->Parent()->IsDormant());
    return node->IsActive() && !isTemplate;
}

float Box::Limit(int axis, float length) const {
    return std::max(minSize[axis], std::min(length, maxSize[axis]));
}

float Box::PreferredWidth() const {
    if (HasSetSize(0)) return setSize.x;
    if (measuredWidth == kUnmeasured) measuredWidth = MeasureContent(0, 0);
    return measuredWidth;
}

float Box::PreferredHeight(float width) const {
    if (HasSetSize(1)) return setSize.y;
    if (measuredHeight == kUnmeasured || measuredHeightAt != width) {
        measuredHeight = MeasureContent(1, std::max(0.0f, width - padding.Total().x));
        measuredHeightAt = width;
    }
    return measuredHeight;
}

float Box::MeasureContent(int axis, float width) const {
    float length = 0;
    for (Component* component : GetNode()->Components()) {
        const auto* part = dynamic_cast<const BoxPart*>(component);
        if (part) length = std::max(length, axis == 0 ? part->PreferredWidth() : part->PreferredHeight(width));
    }
    if (!ArrangerOf(GetNode())) {
        for (Node* node : GetNode()->Children()) {
            const Box* child = Of(node);
            if (!child || !child->TakesRoom()) continue;
            const Vec2 margin = child->margin.Total();
            const bool followsWidth = axis == 1 && child->IsStretched(0);
            const float childWidth = followsWidth ? width - margin.x : child->PreferredWidth();
            length = std::max(length, (axis == 0 ? childWidth : child->PreferredHeight(childWidth)) + margin[axis]);
        }
    }
    return Limit(axis, length + padding.Total()[axis]);
}

void Box::MarkLayoutDirty() {
    RequestLayout(true);
}

void Box::RequestLayout(bool contentChanged) {
    // Stop at an inactive node: when it is activated, its parent is marked dirty.
    for (Box* box = this; !box->GetNode()->IsDestroyed();) {
        box->dirty = true;
        if (contentChanged) box->measuredWidth = box->measuredHeight = kUnmeasured;
        if (!box->GetNode()->IsActive()) return;
        Box* parent = box->ParentBox();
        if (!parent) {
            if (!std::exchange(box->queued, true)) UiRoot::Instance().dirtyRoots.emplace_back(box);
            return;
        }
        box = parent;
    }
}

void Box::Place(const Rect& area) {
    placed = true;
    const Rect anchors = AnchorArea();
    const Vec2 anchorPoint = anchors.Min() + anchors.Size() * pivot;
    Apply(anchorPoint, area.Min() + area.Size() * pivot - anchorPoint, area.Size());
}

void Box::FitContent() {
    if (placed) return;
    if (!IsStretched(0)) fittedSize.x = PreferredWidth();
    if (!IsStretched(1)) fittedSize.y = PreferredHeight(IsStretched(0) ? size.x : fittedSize.x);
    FollowAnchors();
}

void Box::LayOutSubtree() {
    if (!dirty) return;
    FitContent();
    dirty = false;
    if (Arranger* arranger = ArrangerOf(GetNode())) arranger->Arrange(ContentRect());
    for (Node* node : GetNode()->Children()) {
        Box* child = Of(node);
        if (child && child->dirty && child->IsShown()) child->LayOutSubtree();
    }
}

void Box::LayOutRoot() {
    for (int pass = 0; dirty && pass < kMaxPasses; ++pass) LayOutSubtree();
}

void Box::LayOutNow() {
    UiRoot& root = UiRoot::Instance();
    if (root.layingOut) return;
    Box* parent = ParentBox();
    if (parent) parent->LayOutNow();
    if (parent && IsShown()) return;
    const UiRoot::LayoutPass layoutPass(root);
    LayOutRoot();
}

}  // namespace engine
