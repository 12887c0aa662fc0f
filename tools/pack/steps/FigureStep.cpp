// Stores a figure's text unchanged, and adds the skeleton's archive as a dependency.

#include "pack/PackStep.h"

namespace pack {
namespace {

std::vector<Product> PackFigure(const SourceFile& file) {
    const std::vector<WordLine> lines = file.WordLines();
    if (lines.size() != 1) file.Fail(1, "a figure is one line: a skeleton and its skins");
    Product product = TextProduct(file, file.Extension(), file.text);
    product.references.push_back({lines[0].words[0], lines[0].number});
    return {product};
}

const PackStep kFigureStep("figure", PackFigure);

}  // namespace
}  // namespace pack
