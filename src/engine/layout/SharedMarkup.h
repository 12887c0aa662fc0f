#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/layout/Markup.h"

namespace engine {

/// The styles, pieces and additions of the library, as they were written.
struct SharedMarkup {
    struct Addition {
        int order = 0;
        Markup markup;
    };

    /// Files a <Color>, <Style>, <Piece> or <Addition>, or a list of them. Throws LayoutError.
    void Add(Markup markup);

    /// The style of that name made for `kind`, or else the one for every kind. An empty name gives a kind's defaults.
    const Markup* FindStyle(const std::string& kind, const std::string& name) const;

    /// By the kind that they are for and their name; either may be empty.
    std::map<std::pair<std::string, std::string>, Markup> styles;
    std::map<std::string, Markup> pieces;
    /// By slot, each in its final order.
    std::map<std::string, std::vector<Addition>> additions;

private:
    void AddStyle(Markup style);
    void AddPiece(Markup piece);
    void AddAddition(Markup addition);
};

}  // namespace engine
