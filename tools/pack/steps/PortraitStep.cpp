// Draws the parts of people's heads a second time, for their portraits. The source file is an empty <svg>: the canvas
// on which all parts of a portrait stack.

#include <algorithm>
#include <sstream>

#include "pack/SpriteProduct.h"
#include "pack/XmlSource.h"

namespace pack {
namespace {

constexpr char kPiecesPath[] = "art/figures/person.archive/";
constexpr std::string_view kParts[] = {"hairBack", "face", "mouth", "nose", "eyes", "brow", "feature", "hairFront"};
constexpr float kCloseUpDensity = 5;

/// Returns "901" for "hairBack901", and an empty name for a piece that belongs to no portrait.
std::string PortraitName(std::string_view piece) {
    const size_t digits = std::min(piece.find_first_of("0123456789"), piece.size());
    const bool isPart = std::ranges::count(kParts, piece.substr(0, digits)) > 0;
    return std::string(isPart ? piece.substr(digits) : "");
}

Product Draw(const SourceFile& file, pugi::xml_node canvas, pugi::xml_node piece, const std::string& name) {
    pugi::xml_document picture;
    pugi::xml_node svg = picture.append_copy(canvas);
    for (const pugi::xml_node shape : piece.children()) svg.append_copy(shape);
    std::ostringstream text;
    picture.save(text, "", pugi::format_raw);
    return SpriteProduct(file, 1, engine::Bitmap::FromSvg(text.str(), kDefaultDensity),
                         {.name = name, .density = kDefaultDensity},
                         engine::Bitmap::FromSvg(text.str(), kCloseUpDensity));
}

std::vector<Product> PackPortraits(const SourceFile& file) {
    const XmlSource canvas(file);
    std::vector<Product> products;
    const auto add = [&](pugi::xml_node piece, std::string_view pieceName) {
        const std::string name = PortraitName(pieceName);
        if (!name.empty()) products.push_back(Draw(file, canvas.Root(), piece, name));
    };
    for (const SourceFile* source : file.companions) {
        const XmlSource xml(*source);
        add(xml.Root(), source->Stem());  // an .svg file holds one piece, a .sprites file several
        for (const pugi::xml_node piece : xml.Root().children("svg")) add(piece, piece.attribute("name").value());
    }
    return products;
}

const PackStep kPortraitStep("portraits", PackPortraits, {kPiecesPath});

}  // namespace
}  // namespace pack
