#pragma once

#include "engine/ui/Arranger.h"

namespace engine {

/// Lines its items up along one axis. Each has its preferred length, and those that grow share what is left.
class Stack : public Arranger {
public:
    float Gap() const { return gap_; }
    void SetGap(float gap) { ChangeLayout(gap_, gap); }
    /// Across the line. Stretch, the default, leaves an item with a set size as it is: in the middle of a row, at the
    /// left of a column.
    Align GetAlign() const { return align_; }
    void SetAlign(Align align) { ChangeLayout(align_, align); }
    /// Along the line, when nothing grows. Stretch spreads the items from end to end.
    Align Justify() const { return justify_; }
    void SetJustify(Align justify) { ChangeLayout(justify_, justify); }

    float PreferredWidth() const override;
    float PreferredHeight(float width) const override;
    void Arrange(const Rect& area) override;

protected:
    explicit Stack(int axis) : axis_(axis) {}

private:
    /// An item with the size of its slot, which includes its margin.
    struct Slot {
        Box* item;
        Vec2 size;
    };

    Align AlignOf(const Box* item) const;
    std::vector<Slot> PreferredSlots() const;
    std::vector<Slot> SlotsForWidth(float width) const;
    float Gaps(const std::vector<Slot>& slots) const;
    float Extent(const std::vector<Slot>& slots, int axis) const;
    void ShareOut(std::vector<Slot>& slots, float length) const;

    int axis_;
    float gap_ = 0;
    Align align_ = Align::Stretch;
    Align justify_ = Align::Start;
};

/// From left to right.
class Row final : public Stack {
public:
    Row() : Stack(0) {}
};

/// From top to bottom.
class Column final : public Stack {
public:
    Column() : Stack(1) {}
};

}  // namespace engine
