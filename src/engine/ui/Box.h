#pragma once

#include <array>
#include <limits>

#include "engine/scene/Event.h"
#include "engine/scene/Node.h"
#include "engine/ui/Insets.h"

namespace engine {

/// How an item is aligned in its space. Start is the left or the top. Auto, for Box::AlignSelf, means the `align` of
/// the row or column.
enum class Align { Auto, Start, Center, End, Stretch };
void ParseValue(std::string_view text, Align& value);

/// The rectangle of an interface node, in the node's own space: y points up and the origin is the pivot.
///
/// The anchors are fractions of the parent's content area (its rectangle minus its padding and this box's margin). On
/// an axis where the two anchors differ, the box stretches between them. Otherwise it has its set size, or the size of
/// its content. A Row, Column or Grid on the parent places the box instead, unless the box floats.
///
/// Unless a Row, Column or Grid places the box, a change of its anchors or its set size takes effect at once. Other
/// sizes and positions may be updated later: before the late updates, and again before drawing. LayOutNow updates them
/// immediately. The node's local position may also be set directly.
class Box final : public Component {
public:
    /// As a width or a height: use the size of the content.
    static constexpr float kFit = -1;

    /// The node's box, or null.
    static Box* Of(const Node* node);

    Rect LocalRect() const { return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}; }
    /// The rectangle without the padding.
    Rect ContentRect() const { return padding.Shrink(LocalRect()); }
    Vec2 Size() const { return size; }
    float Width() const { return size.x; }
    float Height() const { return size.y; }
    /// These setters do not change the anchors. For a box in a row or a column, they set the preferred size.
    void SetSize(Vec2 size);
    void SetWidth(float width);
    void SetHeight(float height);

    /// Does not change AnchoredPosition, so the box may move on the screen. The same is true of SetPivot.
    void SetAnchors(Vec2 min, Vec2 max);
    void SetAnchor(Vec2 point) { SetAnchors(point, point); }
    Vec2 Pivot() const { return pivot; }
    void SetPivot(Vec2 pivot);
    /// The vector from the anchor point to the pivot.
    Vec2 AnchoredPosition() const;
    void SetAnchoredPosition(Vec2 position);

    const Insets& Padding() const { return padding; }
    void SetPadding(const Insets& padding);
    const Insets& Margin() const { return margin; }
    void SetMargin(const Insets& margin);
    /// Limits for a size that comes from the content, from growing or from Align::Stretch.
    Vec2 MinSize() const { return minSize; }
    void SetMinSize(Vec2 size);
    Vec2 MaxSize() const { return maxSize; }
    void SetMaxSize(Vec2 size);
    /// The box's share of the free length of its row or column, relative to the shares of the other boxes. With 0, the
    /// box does not grow.
    float Grow() const { return grow; }
    void SetGrow(float grow);
    /// Unless it is Auto, overrides the `align` of the row or column that contains the box.
    Align AlignSelf() const { return alignSelf; }
    void SetAlignSelf(Align align);
    /// A floating box is placed by its anchors, even in a row, column or grid. It does not affect the content size of
    /// its parent.
    bool IsFloating() const { return floating; }
    void SetFloating(bool floating);

    /// The set size, or else the size of the content with the padding. Needs no layout pass, and also works for an
    /// inactive box.
    float PreferredWidth() const;
    float PreferredHeight(float width) const;
    /// Axis 0 is x, 1 is y.
    bool HasSetSize(int axis) const { return setSize[axis] >= 0; }
    /// Lays out this box, its ancestors and its content immediately, even when the box is inactive. Does nothing during
    /// a layout pass.
    void LayOutNow();
    /// Call this when the size of the content may have changed.
    void MarkLayoutDirty();

    /// In the order bottom left, top left, top right, bottom right. The interface's world space is in pixels, with its
    /// origin at the screen's centre.
    std::array<Vec3, 4> WorldCorners() const;
    /// The smallest rectangle of screen pixels that contains the box.
    Rect ScreenRect() const;
    Vec2 ScreenToLocal(Vec2 screenPoint) const;
    Vec2 LocalToScreen(Vec2 localPoint) const;
    bool ContainsScreenPoint(Vec2 screenPoint) const;

    /// The box of the parent node, or null.
    Box* ParentBox() const { return Of(GetNode()->Parent()); }

    Event<> onResized;

private:
    DECLARED(Box);
    friend class Arranger;
    friend class UiRoot;
    static constexpr float kUnmeasured = -1;

    void OnCreate() override;
    void OnEnable() override;
    void OnParentChanged() override;
    void OnChildrenChanged() override { MarkLayoutDirty(); }

    template <class T>
    void Change(T& field, const T& value);
    void SetLength(int axis, float length);
    bool IsStretched(int axis) const { return anchorMin[axis] != anchorMax[axis]; }
    Rect AnchorArea() const;
    void FollowAnchors();
    void Apply(Vec2 anchorPoint, Vec2 anchoredPosition, Vec2 size);
    void RefreshChildren();

    // Implemented in BoxLayout.cpp.
    bool IsShown() const;
    bool TakesRoom() const { return !floating && IsShown(); }
    float Limit(int axis, float length) const;
    float MeasureContent(int axis, float width) const;
    void RequestLayout(bool contentChanged);
    void Place(const Rect& area);
    void FitContent();
    void LayOutSubtree();
    void LayOutRoot();

    Vec2 anchorMin{0.5f};
    Vec2 anchorMax{0.5f};
    Vec2 pivot{0.5f};
    Vec2 setSize{kFit};
    Vec2 overhang{0};  // on a stretched axis, the size minus the distance between the anchors
    Vec2 minSize{0};
    Vec2 maxSize{std::numeric_limits<float>::infinity()};
    Insets padding;
    Insets margin;
    float grow = 0;
    Align alignSelf = Align::Auto;
    bool floating = false;

    Vec2 size{0};
    Vec2 fittedSize{0};
    Vec2 anchorPoint{0};       // in the parent's space
    Vec2 anchoredPosition{0};  // as last applied; the node may have been moved since
    mutable float measuredWidth = kUnmeasured;
    mutable float measuredHeight = kUnmeasured;
    mutable float measuredHeightAt = 0;
    bool placed = false;  // by the parent's Arranger
    bool dirty = true;    // this box or a descendant needs a new layout
    bool queued = false;
};

}  // namespace engine
