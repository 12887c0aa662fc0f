#include "engine/ui/BoxElement.h"

#include <algorithm>
#include <string>

#include "engine/layout/Element.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Box.h"
#include "engine/ui/BoxGroup.h"

namespace engine {
namespace {

/// A length in a layout: a number or "fit".
struct Length {
    float value = Box::kFit;
};

struct Lengths {
    Length width, height;
};

/// A box's anchors, as fractions of its parent's size.
struct Anchoring {
    Vec2 min{0.5f}, max{0.5f};
};

void ParseValue(std::string_view text, Length& length) {
    length.value = text == "fit" ? Box::kFit : Parse<float>(text);
    if (text != "fit" && length.value < 0) throw ValueError("a size cannot be negative");
}

void ParseValue(std::string_view text, Lengths& lengths) {
    const std::vector<std::string_view> words = SplitWords(text);
    if (words.empty() || words.size() > 2) throw ValueError("expected a width and a height");
    ParseValue(words.front(), lengths.width);
    ParseValue(words.back(), lengths.height);
}

void ParseValue(std::string_view text, Anchoring& anchoring) {
    std::string spaced(text);
    std::ranges::replace(spaced, '-', ' ');
    bool left = false, right = false, top = false, bottom = false;
    for (const std::string_view word : SplitWords(spaced)) {
        const bool fill = word == "fill";
        if (!fill && word != "left" && word != "right" && word != "top" && word != "bottom" && word != "center") {
            throw ValueError("expected words out of left, right, top, bottom, center and fill");
        }
        left |= fill || word == "left";
        right |= fill || word == "right";
        top |= fill || word == "top";
        bottom |= fill || word == "bottom";
    }
    const auto end = [](bool own, bool opposite, float side) { return own ? side : opposite ? 1 - side : 0.5f; };
    anchoring = {{end(left, right, 0), end(bottom, top, 0)}, {end(right, left, 1), end(top, bottom, 1)}};
}

}  // namespace

Box* AddBox(Element& element, SizeAttribute sizeAttribute) {
    Box* box = element.Add<Box>();
    if (!element.Has("layer")) element.GetNode()->SetLayer(layers::kUI);

    Lengths size;
    bool sized = sizeAttribute == SizeAttribute::Box && element.Take("size", size);
    sized |= element.Take("width", size.width);
    sized |= element.Take("height", size.height);
    box->SetSize({size.width.value, size.height.value});

    Anchoring anchoring;
    const bool anchored = element.Take("anchor", anchoring);
    if (!anchored && !sized) anchoring = {{0, 0}, {1, 1}};
    box->SetAnchors(anchoring.min, anchoring.max);
    box->SetPivot((anchoring.min + anchoring.max) / 2.0f);
    box->SetFloating(anchored);

    if (element.Has("alpha") || element.Has("takesPointer")) element.Add<BoxGroup>();
    return box;
}

}  // namespace engine
