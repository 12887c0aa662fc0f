#pragma once

#include <pugixml.hpp>

#include "pack/SourceFile.h"

namespace pack {

/// A source file that is read as XML.
class XmlSource {
public:
    /// Fails when the text is not well-formed XML.
    explicit XmlSource(const SourceFile& file) : file(file), buffer(file.text) {
        const pugi::xml_parse_result result = document.load_buffer_inplace(buffer.data(), buffer.size());
        if (!result) file.Fail(file.LineAt(static_cast<size_t>(result.offset)), result.description());
    }

    pugi::xml_node Root() const { return document.document_element(); }
    int LineOf(pugi::xml_node node) const { return file.LineAt(static_cast<size_t>(node.offset_debug())); }
    int LineOf(pugi::xml_attribute attribute) const { return file.LineAt(OffsetOf(attribute)); }
    /// Returns the position of the attribute's name in the file.
    size_t OffsetOf(pugi::xml_attribute attribute) const {
        return static_cast<size_t>(attribute.name() - buffer.data());
    }

private:
    const SourceFile& file;
    std::string buffer;  // parsed in place, so that OffsetOf can find the names in it
    pugi::xml_document document;
};

}  // namespace pack
