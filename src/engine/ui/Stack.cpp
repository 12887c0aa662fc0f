#include "engine/ui/Stack.h"

#include <algorithm>

#include "engine/scene/Declare.h"

namespace engine {
namespace {

/// Clamps the length of a slot, so that the item in it, without its margins, keeps its minimum and maximum size.
float WithinLimits(const Box* item, int axis, float slot) {
    const float margin = item->Margin().Total()[axis];
    return std::max(item->MinSize()[axis], std::min(slot - margin, item->MaxSize()[axis])) + margin;
}

}  // namespace

COMPONENT(Stack, BoxPart) {
    PROPERTY(gap, Gap, SetGap);
    PROPERTY(align, GetAlign, SetAlign);
    PROPERTY(justify, Justify, SetJustify);
}
COMPONENT(Row, Stack) {}
COMPONENT(Column, Stack) {}

Align Stack::AlignOf(const Box* item) const {
    const Align align = item->AlignSelf() == Align::Auto ? this->align : item->AlignSelf();
    if (align != Align::Stretch || !item->HasSetSize(1 - axis)) return align;
    return axis == 0 ? Align::Center : Align::Start;
}

std::vector<Stack::Slot> Stack::PreferredSlots() const {
    std::vector<Slot> slots;
    for (Box* item : Items()) slots.push_back({item, {item->PreferredWidth() + item->Margin().Total().x, 0}});
    return slots;
}

/// Returns the slots with their final widths, and with the heights that the items prefer at these widths.
std::vector<Stack::Slot> Stack::SlotsForWidth(float width) const {
    std::vector<Slot> slots = PreferredSlots();
    if (axis == 0) DistributeLength(slots, width);
    for (auto& [item, size] : slots) {
        if (axis == 1 && !item->HasSetSize(0)) {
            size.x = WithinLimits(item, 0, AlignOf(item) == Align::Stretch ? width : std::min(size.x, width));
        }
        const Vec2 margin = item->Margin().Total();
        size.y = item->PreferredHeight(size.x - margin.x) + margin.y;
    }
    return slots;
}

float Stack::Gaps(const std::vector<Slot>& slots) const {
    return slots.empty() ? 0 : gap * float(slots.size() - 1);
}

/// Returns the length along `axis` that the stack needs for all slots. Along the stack's own axis, the lengths of
/// growing items stay in proportion to Grow(), so an item may get more than its present length.
float Stack::Extent(const std::vector<Slot>& slots, int axis) const {
    float length = 0;
    float shares = 0;
    float perShare = 0;
    for (const auto& [item, size] : slots) {
        if (axis != this->axis) {
            length = std::max(length, size[axis]);
        } else if (item->Grow() > 0) {
            shares += item->Grow();
            perShare = std::max(perShare, size[axis] / item->Grow());
        } else {
            length += size[axis];
        }
    }
    return axis == this->axis ? length + shares * perShare + Gaps(slots) : length;
}

void Stack::DistributeLength(std::vector<Slot>& slots, float length) const {
    float spare = length - Gaps(slots);
    float shares = 0;
    for (const auto& [item, size] : slots) {
        if (item->Grow() > 0) {
            shares += item->Grow();
        } else {
            spare -= size[axis];
        }
    }
    // When an item's limits make it smaller or larger than its share, the following items share the difference.
    for (auto& [item, size] : slots) {
        if (item->Grow() <= 0) continue;
        size[axis] = WithinLimits(item, axis, spare * item->Grow() / shares);
        spare -= size[axis];
        shares -= item->Grow();
    }
}

float Stack::PreferredWidth() const {
    return Extent(PreferredSlots(), 0);
}

float Stack::PreferredHeight(float width) const {
    return Extent(SlotsForWidth(width), 1);
}

void Stack::Arrange(const Rect& area) {
    std::vector<Slot> slots = SlotsForWidth(area.width);
    if (axis == 1) DistributeLength(slots, area.height);

    const int across = 1 - axis;
    float spare = area.Size()[axis] - Gaps(slots);
    for (const Slot& slot : slots) spare -= slot.size[axis];
    const bool spreads = justify == Align::Stretch && slots.size() > 1 && spare > 0;
    const float step = gap + (spreads ? spare / float(slots.size() - 1) : 0);

    Vec2 fromTopLeft{0};
    fromTopLeft[axis] = AlignmentOffset(justify, spare);
    for (auto& [item, size] : slots) {
        const Align align = AlignOf(item);
        if (axis == 0 && align == Align::Stretch) size.y = WithinLimits(item, 1, area.height);
        fromTopLeft[across] = AlignmentOffset(align, area.Size()[across] - size[across]);
        Place(item, {area.x + fromTopLeft.x, area.Max().y - fromTopLeft.y - size.y, size.x, size.y});
        fromTopLeft[axis] += size[axis] + step;
    }
}

}  // namespace engine
