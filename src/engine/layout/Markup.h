#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The place in a file where something was written.
struct Origin {
    std::shared_ptr<const std::string> file;
    int line = 0;
    /// For markup inside a piece: the place where the piece is used.
    std::shared_ptr<const Origin> usedAt;

    /// "file:line".
    std::string ToString() const;
    /// Throws LayoutError.
    [[noreturn]] void Fail(const std::string& message) const;
};

struct Attribute {
    std::string name;
    std::string value;
    Origin origin;
};

/// An XML element with its attributes and children. Text between the tags becomes the attribute `text`.
struct Markup {
    std::string kind;
    Origin origin;
    std::vector<Attribute> attributes;
    std::vector<Markup> children;
    /// If this element is the root of a piece that was used: the name of the piece.
    std::string piece;

    /// Throws LayoutError.
    static Markup Parse(const std::string& file, std::string_view xml);

    const Attribute* Find(std::string_view name) const;
    /// Returns an empty text when the attribute is missing.
    std::string_view Value(std::string_view name) const;
    /// Throws LayoutError when the attribute is missing or empty.
    const std::string& Require(std::string_view name) const;
    /// Adds the attribute at the end, and removes an earlier one with the same name.
    void Set(Attribute attribute);
    void Erase(std::string_view name);
};

}  // namespace engine
