#pragma once

#include <vector>

#include "engine/ui/BoxPart.h"

namespace engine {

/// Base class of Row, Column and Grid, which place the children of their box in sibling order. These children are
/// called items. Inactive and floating children are not items.
class Arranger : public BoxPart {
public:
    /// Places each item in `area`, the box's content rectangle.
    virtual void Arrange(const Rect& area) = 0;

protected:
    std::vector<Box*> Items() const;
    /// Places the item in `slot`, inside the item's margin.
    static void Place(Box* item, const Rect& slot) { item->Place(item->Margin().Shrink(slot)); }
    /// Returns the distance from the start of the space to the aligned content. `spare` is the length of the space
    /// minus that of the content.
    static float AlignmentOffset(Align align, float spare);

    /// For setters: stores the value, and requests a new layout if it has changed.
    template <class T>
    void ChangeLayout(T& field, const T& value) {
        if (field == value) return;
        field = value;
        MarkSizeDirty();
    }
};

}  // namespace engine
