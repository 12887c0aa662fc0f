#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Values.h"
#include "engine/text/TextBlock.h"

namespace engine {

ENUM_NAMES(TextAlign, Left, Center, Right)
ENUM_NAMES(TextVerticalAlign, Top, Middle, Bottom)
ENUM_NAMES(TextOverflow, Show, Allow, Ellipsis, Shrink)

/// The text and style of a Label or a WorldText. Setting a value that is already set has no effect.
class StyledText {
public:
    /// The text as it was set, with its tags (RichText.h).
    const std::string& Text() const { return block.Text(); }
    void SetText(std::string_view text) {
        if (block.SetText(text)) OnTextChanged();
    }
    /// The text that the player sees, without tags.
    std::string PlainText() const { return block.PlainText(); }

    float FontSize() const { return Style().format.size; }
    void SetFontSize(float size);

    const TextStyle& Style() const { return block.Style(); }
    void SetStyle(const TextStyle& style) {
        if (block.SetStyle(style)) OnTextChanged();
    }
    /// Changes parts of the style: `label->Restyle([](TextStyle& style) { style.wrap = false; })`
    template <class Change>
    void Restyle(Change change) {
        TextStyle style = Style();
        change(style);
        SetStyle(style);
    }

protected:
    ~StyledText() = default;

    const TextBlock& Block() const { return block; }
    virtual void OnTextChanged() = 0;

private:
    TextBlock block;
};

inline void StyledText::SetFontSize(float size) {
    if (size != FontSize()) Restyle([size](TextStyle& style) { style.format.size = size; });
}

}  // namespace engine

/// Declares the attributes of a StyledText. For its COMPONENT declaration.
#define STYLED_TEXT_FIELDS()                               \
    PROPERTY(text, Text, SetText);                         \
    TEXT_STYLE_FIELD(size, format.size);                   \
    TEXT_STYLE_FIELD(lineSpacing, format.lineSpacing);     \
    TEXT_STYLE_FIELD(letterSpacing, format.letterSpacing); \
    TEXT_STYLE_FIELD(align, align);                        \
    TEXT_STYLE_FIELD(valign, verticalAlign);               \
    TEXT_STYLE_FIELD(overflow, overflow);                  \
    TEXT_STYLE_FIELD(wrap, wrap);                          \
    TEXT_STYLE_FIELD(rich, rich);                          \
    TEXT_STYLE_FIELD(outline, outline);                    \
    TEXT_STYLE_FIELD(outlineColor, outlineColor);          \
    TEXT_STYLE_FIELD(sprites, sprites)

#define TEXT_STYLE_FIELD(name, member)                                                 \
    declarer.Property(#name, declaring::TypeOf<decltype(TextStyle().member)>(),        \
                      [](void* object, bool write, const FieldInfo::Visitor& visit) {  \
                          TextStyle style = decltype(declarer)::From(object).Style();  \
                          visit(&style.member);                                        \
                          if (write) decltype(declarer)::From(object).SetStyle(style); \
                      })
