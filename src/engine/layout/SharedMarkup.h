#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/layout/Markup.h"

namespace engine {

/// The styles, pieces and additions of the library, as written in their files.
struct SharedMarkup {
    struct Addition {
        int order = 0;
        Markup markup;
    };

    /// Adds a <Color>, <Style>, <Piece> or <Addition>, or a list of them. Throws LayoutError.
    void Add(Markup markup);

    /// Returns the style with that name for `kind`, or else the style with that name for all kinds, or null. With an
    /// empty name, returns the default style of `kind`.
    const Markup* FindStyle(const std::string& kind, const std::string& name) const;

    /// The key is the kind of element that the style is for, and the name of the style. One of the two may be empty.
    std::map<std::pair<std::string, std::string>, Markup> styles;
    std::map<std::string, Markup> pieces;
    /// The additions for each slot, in their final order.
    std::map<std::string, std::vector<Addition>> additions;

private:
    void AddStyle(Markup style);
    void AddPiece(Markup piece);
    void AddAddition(Markup addition);
};

}  // namespace engine
