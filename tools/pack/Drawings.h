#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>

#include "engine/render/Bitmap.h"
#include "pack/XmlSource.h"

namespace pack {

/// Pictures that icons can share: the <drawing> elements of all files in one folder (docs/content.md).
class Drawings {
public:
    static constexpr char kFolder[] = "drawings/";

    /// Fails when one of the files has a fault.
    explicit Drawings(std::span<const SourceFile* const> files);

    bool Has(const std::string& name) const { return drawings.contains(name); }
    /// Returns the drawing as SVG elements, for a square with sides of 64 units.
    std::string Shapes(const std::string& name, engine::Color32 tint) const;

private:
    void Check(const SourceFile& file, const XmlSource& xml, pugi::xml_node parent) const;
    void Paint(pugi::xml_node parent, engine::Color32 tint) const;

    std::vector<std::unique_ptr<XmlSource>> sources;
    std::map<std::string, pugi::xml_node> drawings;
};

}  // namespace pack
