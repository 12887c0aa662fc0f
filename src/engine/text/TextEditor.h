#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The text, caret and selection of an input field, and the rules for what may be typed. Positions are byte offsets
/// into Text(). The caret never stands inside a character, nor, in rich text, inside a tag or a link.
class TextEditor {
public:
    enum class Content { Any, Integer, Decimal, Alphanumeric };

    /// Gets the text so far, the place of the new character in UTF-16 units, and the character. Answers the
    /// character to put in, or 0 to refuse it.
    using Validator = std::function<char32_t(const std::string& text, int charIndex, char32_t added)>;

    /// They hold for what the player types or pastes, not for SetText.
    struct Rules {
        Content content = Content::Any;
        int limit = 0;  ///< in UTF-16 units; 0 for none
        bool multiline = false;
        Validator validator;
    };

    Rules rules;

    const std::string& Text() const { return text; }
    /// Puts the caret at the end.
    void SetText(std::string newText);
    bool IsRich() const { return rich; }
    void SetRich(bool isRich);

    size_t Caret() const { return caret; }
    /// Goes to the first possible place at or after `position`. With `select` the selection stretches along.
    void MoveTo(size_t position, bool select = false);
    /// One place back (-1) or on (+1).
    void Step(int direction, bool select = false);

    bool HasSelection() const { return anchor != caret; }
    size_t SelectionBegin() const { return std::min(anchor, caret); }
    size_t SelectionEnd() const { return std::max(anchor, caret); }
    std::string Selection() const;
    void SelectAll();

    /// Replaces the selection with those characters that the rules let in. If they let in none, nothing changes.
    void Insert(std::string_view typed);
    /// Removes the selection, or else what lies before (-1) or after (+1) the caret.
    void Erase(int direction);

private:
    char32_t Admit(const std::string& current, size_t position, char32_t character) const;
    void Replace(std::string newText, size_t newCaret);

    std::string text;
    bool rich = false;
    size_t caret = 0;
    size_t anchor = 0;
    /// Where the caret may stand, ascending, from 0 to the text's size.
    std::vector<size_t> stops{0};
};

}  // namespace engine
