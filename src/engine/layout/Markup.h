#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Where something was written.
struct Origin {
    std::shared_ptr<const std::string> file;
    int line = 0;
    /// For what stands in a piece: the place that used the piece.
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

/// An XML element with everything in it. Text between the tags counts as the attribute `text`.
struct Markup {
    std::string kind;
    Origin origin;
    std::vector<Attribute> attributes;
    std::vector<Markup> children;
    /// The piece that this element is the root of, if any.
    std::string piece;

    /// Throws LayoutError.
    static Markup Parse(const std::string& file, std::string_view xml);

    const Attribute* Find(std::string_view name) const;
    /// Empty when there is no such attribute.
    std::string_view Value(std::string_view name) const;
    /// Throws LayoutError when it is missing or empty.
    const std::string& Require(std::string_view name) const;
    /// Puts the attribute last, in place of any of the same name.
    void Set(Attribute attribute);
    void Erase(std::string_view name);
};

}  // namespace engine
