// The part of ScrollItemsView that places the controls and reacts to scrolling.

#include <algorithm>
#include <utility>

#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "gameBase/UIKit/ScrollItemsView.h"

namespace tyrsk {
namespace {

void PinToBottomLeft(Box& box) {
    box.SetFloating(true);
    box.SetAnchor({0, 0});
    box.SetPivot({0, 0});
}

/// Returns the viewport's rectangle, relative to the bottom left corner of `content`. Uses only the nodes between the
/// two, because a parent of the viewport may have the scale 0 while its window opens.
Rect SeenFrom(const Box& content, const Box& viewport) {
    Vec2 origin = content.LocalRect().Min();
    Vec2 scale{1};
    for (const Node* node = content.GetNode(); node && node != viewport.GetNode(); node = node->Parent()) {
        origin = origin * Vec2(node->LocalScale()) + Vec2(node->LocalPosition());
        scale *= Vec2(node->LocalScale());
    }
    if (scale.x <= 0 || scale.y <= 0) return content.LocalRect();
    const Rect view = viewport.LocalRect();
    return Rect::FromMinMax((view.Min() - origin) / scale, (view.Max() - origin) / scale);
}

}  // namespace

void ScrollItemsView::OnCreate() {
    box = GetNode()->GetOrAdd<Box>();
    if (Mask* mask = GetNode()->FindInParents<Mask>()) viewport = mask->GetBox();
    (viewport ? viewport : box)->onResized.Add(this, [this] { ResetRefreshItemsLayout(); });

    scrollRect = GetNode()->FindInParents<ScrollView>();
    if (scrollRect) scrollRect->onChange.Add(this, [this](Vec2 position) { OnScrolled(position); });
    EnableScroll(IsDirectionHorizontal(), IsDirectionVertical());

    AdoptChildren();
    if (initCapacity > 0) items.reserve(initCapacity);
}

void ScrollItemsView::AdoptChildren() {
    if (!itemTemplate && GetNode()->ChildCount() > 0) itemTemplate = Box::Of(GetNode()->Child(0));
    if (itemTemplate) {
        itemTemplate->SetActive(false);
        PinToBottomLeft(*itemTemplate);
    }
    CollectFreeItemControl();
}

ScrollView* ScrollItemsView::ScrollRect() const {
    return scrollRect.Get();
}

Vec2 ScrollItemsView::GetScrollPosition() const {
    return needSetScrollPosition.value_or(scrollRect ? scrollRect->NormalizedPosition() : Vec2(0));
}

void ScrollItemsView::EnableScroll(bool horizontal, bool vertical) {
    if (!scrollRect) return;
    scrollRect->horizontal &= horizontal;
    scrollRect->vertical &= vertical;
}

Vec2 ScrollItemsView::ViewportSize() const {
    if (viewport) return viewport->ContentRect().Size();
    return box ? box->Size() : Vec2(0);
}

void ScrollItemsView::ResetRefreshItemsLayout() {
    itemsBound.clear();
    RefreshItemsLayout();
}

void ScrollItemsView::OnLateUpdate() {
    if (bItemsLayoutDirty) LayOut();
    if (needSetScrollPosition && scrollRect) {
        scrollRect->SetNormalizedPosition(*std::exchange(needSetScrollPosition, std::nullopt));
    }
}

void ScrollItemsView::OnScrolled(Vec2 position) {
    // If a layout is pending, the positions are outdated, and the layout itself will call ShowVisible.
    if (!bItemsLayoutDirty) ShowVisible();
    onScrollValueChanged(position);
}

void ScrollItemsView::LayOut() {
    box->LayOutNow();
    // A viewport that fits its content changes its size in the first pass, so a second pass is needed.
    for (int pass = 0; pass < 2 && std::exchange(bItemsLayoutDirty, false); ++pass) {
        std::vector<Rect> bounds(items.size());
        viewSize = ResetItemsBound(bounds);
        itemsBound = std::move(bounds);
        IsDirectionVertical() ? box->SetHeight(viewSize.y) : box->SetWidth(viewSize.x);
        box->LayOutNow();
    }
    if (emptyHint) emptyHint->SetActive(items.empty() && !isExpecting);
    for (size_t i = 0; i < slots.size(); ++i) {
        Place(slots[i]);
        if (slots[i].shifted) Bind(slots[i].index);
    }
    ShowVisible();
}

ScrollItemsView::Run ScrollItemsView::VisibleRun() const {
    if (!viewport) return {0, int(itemsBound.size())};
    const Rect view = SeenFrom(*box, *viewport);
    const int axis = Axis();
    const auto isAbove = [&](const Rect& item) { return item.Min()[axis] >= view.Max()[axis]; };
    const auto isBelow = [&](const Rect& item) { return item.Max()[axis] <= view.Min()[axis]; };
    const auto isBefore = [&](const Rect& item) { return IsDescending() ? isAbove(item) : isBelow(item); };
    const auto isNotAfter = [&](const Rect& item) { return !(IsDescending() ? isBelow(item) : isAbove(item)); };
    const auto begin = std::partition_point(itemsBound.begin(), itemsBound.end(), isBefore);
    const auto end = std::partition_point(begin, itemsBound.end(), isNotAfter);
    return {int(begin - itemsBound.begin()), int(end - itemsBound.begin())};
}

void ScrollItemsView::ShowVisible() {
    std::erase_if(slots, [](const Slot& slot) { return !slot.control; });
    const Run run = VisibleRun();
    // Check the limits in every iteration, because a row may change the list when it is bound.
    for (int index = run.begin; index < run.end && Has(index) && index < int(itemsBound.size()); ++index) {
        if (itemsBound[index] == Rect{} || GetItemControl(index)) continue;
        Slot* slot = TakeSlot(run);
        if (!slot) return;
        slot->index = index;
        Place(*slot);
        slot->control->SetActive(true);
        Bind(index);
    }
}

ScrollItemsView::Slot* ScrollItemsView::TakeSlot(Run run) {
    // Prefer a free control. Otherwise take that of the first item after `run`, continuing at the start of the list.
    Slot* best = nullptr;
    const auto distance = [&](const Slot& slot) { return (slot.index - run.end + ItemsCount()) % ItemsCount(); };
    for (Slot& slot : slots) {
        if (!slot.control || (slot.index >= run.begin && slot.index < run.end)) continue;
        if (slot.index == kFree) return &slot;
        if (!best || distance(slot) < distance(*best)) best = &slot;
    }
    if (best || !itemTemplate) return best;
    Box* control = Box::Of(itemTemplate->GetNode()->Clone(GetNode()));
    return &slots.emplace_back(Slot{control});
}

void ScrollItemsView::Place(const Slot& slot) {
    if (!slot.control || slot.index == kFree || slot.index >= int(itemsBound.size())) return;
    const Rect bound = itemsBound[slot.index];
    PinToBottomLeft(*slot.control);
    slot.control->SetSize(bound.Size());
    slot.control->SetAnchoredPosition(bound.Min());
}

}  // namespace tyrsk
