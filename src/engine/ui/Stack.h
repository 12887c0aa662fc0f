#pragma once

#include "engine/ui/Arranger.h"

namespace engine {

/// Base class of Row and Column: places its items along one axis. Items that grow share the length that the preferred
/// lengths of the other items leave free.
class Stack : public Arranger {
public:
    float Gap() const { return gap; }
    void SetGap(float gap) { ChangeLayout(this->gap, gap); }
    /// The alignment across the stack's axis. Stretch, the default, does not resize an item with a set size: it places
    /// the item in the middle of a row, or at the left of a column.
    Align GetAlign() const { return align; }
    void SetAlign(Align align) { ChangeLayout(this->align, align); }
    /// The alignment along the stack's axis when no item grows. Stretch spreads the items from end to end.
    Align Justify() const { return justify; }
    void SetJustify(Align justify) { ChangeLayout(this->justify, justify); }

    float PreferredWidth() const override;
    float PreferredHeight(float width) const override;
    void Arrange(const Rect& area) override;

protected:
    explicit Stack(int axis) : axis(axis) {}

private:
    /// An item and the size of its slot, which includes the item's margin.
    struct Slot {
        Box* item;
        Vec2 size;
    };

    Align AlignOf(const Box* item) const;
    std::vector<Slot> PreferredSlots() const;
    std::vector<Slot> SlotsForWidth(float width) const;
    float Gaps(const std::vector<Slot>& slots) const;
    float Extent(const std::vector<Slot>& slots, int axis) const;
    void DistributeLength(std::vector<Slot>& slots, float length) const;

    int axis;
    float gap = 0;
    Align align = Align::Stretch;
    Align justify = Align::Start;
};

/// Places its items from left to right.
class Row final : public Stack {
public:
    Row() : Stack(0) {}
};

/// Places its items from top to bottom.
class Column final : public Stack {
public:
    Column() : Stack(1) {}
};

}  // namespace engine
