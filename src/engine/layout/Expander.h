#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/layout/Markup.h"

namespace engine {

struct SharedMarkup;

/// Applies styles, pieces, parameters, conditions, repeats and additions to a layout. The result has only plain
/// elements, with all their attributes.
class Expander {
public:
    /// The expander adds the names of all files and slots that it uses to `usedFiles` and `usedSlots`.
    Expander(const SharedMarkup& shared, std::set<std::string>& usedFiles, std::set<std::string>& usedSlots)
        : shared(shared), usedFiles(usedFiles), usedSlots(usedSlots) {}

    /// Throws LayoutError.
    Markup Expand(const Markup& root);

private:
    struct Scope;
    using Elements = std::vector<Markup>;

    void ExpandChildren(const Markup& parent, const Scope& scope, Elements& out);
    void ExpandRepeated(const Markup& source, const Scope& scope, Elements& out);
    /// `use` is only given for the root of a piece: it is the element that uses the piece.
    void ExpandElement(const Markup& source, const Scope& scope, const Markup* use, Elements& out);
    void PlaceContent(const Markup& source, const Markup& content, const Scope& scope, Elements& out);
    void FillSlot(Markup& element);
    void ApplyStyles(Markup& element, const Markup* piece);
    void ApplyStyle(const Markup& style, const std::string& kind, Markup& styled, int depth);
    void ExpandPiece(const Markup& piece, Markup use, const Scope& outer, Elements& out);

    const SharedMarkup& shared;
    std::set<std::string>& usedFiles;
    std::set<std::string>& usedSlots;
    std::vector<std::string> openSlots;
};

}  // namespace engine
