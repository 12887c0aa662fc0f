#include "engine/layout/Markup.h"

#include <algorithm>
#include <pugixml.hpp>

#include "Zevrin.CoreModule/Format.h"
#include "engine/layout/LayoutError.h"

namespace engine {
namespace {

using zevrin::Format;

class Reader {
public:
    Reader(const std::string& file, std::string_view xml)
        : file(std::make_shared<const std::string>(file)), buffer(xml) {
        for (size_t i = 0; i < xml.size(); ++i) {
            if (xml[i] == '\n') lineEnds.push_back(ptrdiff_t(i));
        }
    }

    Markup Read() {
        // Parse in place, because the line number is computed from the address of a name in the text.
        pugi::xml_document document;
        const pugi::xml_parse_result result = document.load_buffer_inplace(
            buffer.data(), buffer.size(), pugi::parse_default | pugi::parse_trim_pcdata, pugi::encoding_utf8);
        if (!result) At(result.offset).Fail(result.description());
        const pugi::xml_node root = document.document_element();
        if (root.next_sibling()) At(root.next_sibling().offset_debug()).Fail("a file has one root element");
        return Convert(root, 0);
    }

private:
    Origin At(ptrdiff_t offset) const {
        return {file, int(std::ranges::lower_bound(lineEnds, offset) - lineEnds.begin()) + 1};
    }
    Origin At(const char* text) const { return At(text - buffer.data()); }

    Markup Convert(const pugi::xml_node& element, int depth) const {
        constexpr int kDeepest = 100;
        Markup markup{.kind = element.name(), .origin = At(element.name())};
        if (depth > kDeepest) markup.origin.Fail("elements are nested too deeply");
        for (const pugi::xml_attribute& attribute : element.attributes()) {
            Add(markup, {attribute.name(), attribute.value(), At(attribute.name())});
        }
        for (const pugi::xml_node& child : element.children()) {
            if (child.type() == pugi::node_element) {
                markup.children.push_back(Convert(child, depth + 1));
            } else {
                Add(markup, {"text", child.value(), At(child.value())});
            }
        }
        return markup;
    }

    static void Add(Markup& markup, Attribute attribute) {
        if (markup.Find(attribute.name)) attribute.origin.Fail(Format("'{0}' is given twice", attribute.name));
        markup.attributes.push_back(std::move(attribute));
    }

    std::shared_ptr<const std::string> file;
    std::string buffer;
    std::vector<ptrdiff_t> lineEnds;
};

}  // namespace

std::string Origin::ToString() const {
    return Format("{0}:{1}", *file, line);
}

void Origin::Fail(const std::string& message) const {
    std::string text = ToString() + ": " + message;
    for (const Origin* use = usedAt.get(); use; use = use->usedAt.get()) text += " (used at " + use->ToString() + ")";
    throw LayoutError(text);
}

Markup Markup::Parse(const std::string& file, std::string_view xml) {
    return Reader(file, xml).Read();
}

const Attribute* Markup::Find(std::string_view name) const {
    for (const Attribute& attribute : attributes) {
        if (attribute.name == name) return &attribute;
    }
    return nullptr;
}

std::string_view Markup::Value(std::string_view name) const {
    const Attribute* attribute = Find(name);
    return attribute ? attribute->value : std::string_view();
}

const std::string& Markup::Require(std::string_view name) const {
    if (Value(name).empty()) origin.Fail(Format("<{0}> needs '{1}'", kind, name));
    return Find(name)->value;
}

void Markup::Set(Attribute attribute) {
    Erase(attribute.name);
    attributes.push_back(std::move(attribute));
}

void Markup::Erase(std::string_view name) {
    std::erase_if(attributes, [name](const Attribute& attribute) { return attribute.name == name; });
}

}  // namespace engine
