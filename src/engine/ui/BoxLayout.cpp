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
    return std::max(minSize_[axis], std::min(length, maxSize_[axis]));
}

float Box::PreferredWidth() const {
    if (HasSetSize(0)) return setSize_.x;
    if (measuredWidth_ == kUnmeasured) measuredWidth_ = MeasureContent(0, 0);
    return measuredWidth_;
}

float Box::PreferredHeight(float width) const {
    if (HasSetSize(1)) return setSize_.y;
    if (measuredHeight_ == kUnmeasured || measuredHeightAt_ != width) {
        measuredHeight_ = MeasureContent(1, std::max(0.0f, width - padding_.Total().x));
        measuredHeightAt_ = width;
    }
    return measuredHeight_;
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
            const Vec2 margin = child->margin_.Total();
            const bool followsWidth = axis == 1 && child->IsStretched(0);
            const float childWidth = followsWidth ? width - margin.x : child->PreferredWidth();
            length = std::max(length, (axis == 0 ? childWidth : child->PreferredHeight(childWidth)) + margin[axis]);
        }
    }
    return Limit(axis, length + padding_.Total()[axis]);
}

void Box::MarkLayoutDirty() {
    RequestLayout(true);
}

void Box::RequestLayout(bool contentChanged) {
    // Stop at an inactive node: when it is activated, its parent is marked dirty.
    for (Box* box = this; !box->GetNode()->IsDestroyed();) {
        box->dirty_ = true;
        if (contentChanged) box->measuredWidth_ = box->measuredHeight_ = kUnmeasured;
        if (!box->GetNode()->IsActive()) return;
        Box* parent = box->ParentBox();
        if (!parent) {
            if (!std::exchange(box->queued_, true)) UiRoot::Instance().dirtyRoots_.emplace_back(box);
            return;
        }
        box = parent;
    }
}

void Box::Place(const Rect& area) {
    placed_ = true;
    const Rect anchors = AnchorArea();
    const Vec2 anchorPoint = anchors.Min() + anchors.Size() * pivot_;
    Apply(anchorPoint, area.Min() + area.Size() * pivot_ - anchorPoint, area.Size());
}

void Box::FitContent() {
    if (placed_) return;
    if (!IsStretched(0)) fittedSize_.x = PreferredWidth();
    if (!IsStretched(1)) fittedSize_.y = PreferredHeight(IsStretched(0) ? size_.x : fittedSize_.x);
    FollowAnchors();
}

void Box::LayOutSubtree() {
    if (!dirty_) return;
    FitContent();
    dirty_ = false;
    if (Arranger* arranger = ArrangerOf(GetNode())) arranger->Arrange(ContentRect());
    for (Node* node : GetNode()->Children()) {
        Box* child = Of(node);
        if (child && child->dirty_ && child->IsShown()) child->LayOutSubtree();
    }
}

void Box::LayOutRoot() {
    for (int pass = 0; dirty_ && pass < kMaxPasses; ++pass) LayOutSubtree();
}

void Box::LayOutNow() {
    UiRoot& root = UiRoot::Instance();
    if (root.layingOut_) return;
    Box* parent = ParentBox();
    if (parent) parent->LayOutNow();
    if (parent && IsShown()) return;
    const UiRoot::LayoutPass layoutPass(root);
    LayOutRoot();
}

}  // namespace engine
