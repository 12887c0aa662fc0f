#include "engine/ui/Arranger.h"

namespace engine {

std::vector<Box*> Arranger::Items() const {
    std::vector<Box*> items;
    items.reserve(size_t(GetNode()->ChildCount()));
    for (Node* child : GetNode()->Children()) {
        Box* box = Box::Of(child);
        if (box && box->TakesRoom()) items.push_back(box);
    }
    return items;
}

float Arranger::AlignmentOffset(Align align, float spare) {
    return align == Align::Center ? spare / 2 : align == Align::End ? spare : 0;
}

}  // namespace engine
