#pragma once

#include <pugixml.hpp>

#include "pack/SourceFile.h"

namespace pack {

/// A source file read as XML, for the steps that take such files.
class XmlSource {
public:
    /// Fails when the text is not well formed.
    explicit XmlSource(const SourceFile& file) : file(file), buffer(file.text) {
        const pugi::xml_parse_result result = document.load_buffer_inplace(buffer.data(), buffer.size());
        if (!result) file.Fail(file.LineAt(static_cast<size_t>(result.offset)), result.description());
    }

    pugi::xml_node Root() const { return document.document_element(); }
    int LineOf(pugi::xml_node node) const { return file.LineAt(static_cast<size_t>(node.offset_debug())); }
    int LineOf(pugi::xml_attribute attribute) const { return file.LineAt(OffsetOf(attribute)); }
    /// Where the attribute's name begins in the file.
    size_t OffsetOf(pugi::xml_attribute attribute) const {
        return static_cast<size_t>(attribute.name() - buffer.data());
    }

private:
    const SourceFile& file;
    std::string buffer;  // parsed in place, so that names point at their place in the file
    pugi::xml_document document;
};

}  // namespace pack
