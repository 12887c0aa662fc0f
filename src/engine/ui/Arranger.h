#pragma once

#include <vector>

#include "engine/ui/BoxPart.h"

namespace engine {

/// Places the children of its box: those that are active and do not float, in their order among the siblings.
class Arranger : public BoxPart {
public:
    /// Gives each item its place in `area`, the box's content rectangle.
    virtual void Arrange(const Rect& area) = 0;

protected:
    std::vector<Box*> Items() const;
    /// The item fills `slot`, less its margin.
    static void Place(Box* item, const Rect& slot) { item->Place(item->Margin().Shrink(slot)); }
    /// How far from the start something goes that leaves `spare` of its room over.
    static float Lead(Align align, float spare);

    /// For setters.
    template <class T>
    void ChangeLayout(T& field, const T& value) {
        if (field == value) return;
        field = value;
        MarkSizeDirty();
    }
};

}  // namespace engine
