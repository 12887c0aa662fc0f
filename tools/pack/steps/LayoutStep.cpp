// Stores layouts with the line breaks of their source, so that the loader's messages have the right line numbers.

#include <cctype>

#include "engine/assets/AssetNames.h"
#include "engine/assets/Resources.h"
#include "engine/layout/LayoutLibrary.h"
#include "pack/PackStep.h"
#include "pack/XmlSource.h"

namespace pack {
namespace {

bool IsReference(std::string_view word) {
    return word.size() > 1 && word.front() == engine::AssetReference::kMark &&
           std::isalnum(static_cast<unsigned char>(word[1]));
}

/// Adds the attribute's references to the product. If an attribute begins with a reference, it may contain a list of
/// them.
void CollectReferences(const XmlSource& xml, pugi::xml_attribute attribute, Product& product) {
    std::string_view rest = attribute.value();
    if (!IsReference(rest)) return;
    while (!rest.empty()) {
        const std::string_view word = rest.substr(0, rest.find_first_of(" ,"));
        // Skips a reference that contains a parameter ("$"), because it is complete only when the layout is used.
        const bool isComplete = word.find('$') == std::string_view::npos;
        if (IsReference(word) && isComplete) product.references.push_back({std::string(word), xml.LineOf(attribute)});
        rest.remove_prefix(std::min(word.size() + 1, rest.size()));
    }
}

void CollectReferences(const XmlSource& xml, pugi::xml_node node, Product& product) {
    for (const pugi::xml_attribute attribute : node.attributes()) CollectReferences(xml, attribute, product);
    for (const pugi::xml_node child : node.children()) CollectReferences(xml, child, product);
}

void BlankOutAttribute(const SourceFile& file, size_t begin, Product& product) {
    const size_t quote = file.text.find_first_of("\"'", begin);
    const size_t end = file.text.find(file.text[quote], quote + 1);
    for (size_t i = begin; i <= end; ++i) {
        if (product.bytes[i] != '\n') product.bytes[i] = ' ';
    }
}

std::vector<Product> PackLayout(const SourceFile& file) {
    const XmlSource xml(file);
    Product product = TextProduct(file, file.Extension(), file.text);
    CollectReferences(xml, xml.Root(), product);

    if (engine::LayoutLibrary::IsSharedRoot(xml.Root().name())) {
        product.kind = engine::Resources::kSharedLayoutKind;
        product.builtIn = true;
    } else if (const pugi::xml_attribute archive = xml.Root().attribute("archive")) {
        product.archive = archive.value();
        BlankOutAttribute(file, xml.OffsetOf(archive), product);
    } else if (file.IsBelow("layouts")) {
        product.archive = (std::string_view(xml.Root().name()) == "Scene" ? "scenes/" : "ui/") + product.name;
    }
    return {product};
}

const PackStep kLayoutStep("xml", PackLayout);

}  // namespace
}  // namespace pack
