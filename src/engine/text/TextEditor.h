#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The text, caret and selection of an input field, and the rules for what may be typed. Positions are byte offsets
/// into Text(). The caret never stands inside a character, which may be an emoji joined of several, nor, in rich text,
/// inside a tag or a link.
class TextEditor {
public:
    enum class Content { Any, Integer, Decimal, Alphanumeric };
    enum class By { Character, Word };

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
    /// One place back (-1) or on (+1). By words, it goes to the beginning of one.
    void Step(int direction, bool select = false, By unit = By::Character);

    bool HasSelection() const { return anchor != caret; }
    size_t SelectionBegin() const { return std::min(anchor, caret); }
    size_t SelectionEnd() const { return std::max(anchor, caret); }
    std::string Selection() const;
    void SelectAll();
    /// The word, the blanks or the signs in which the caret stands.
    void SelectWord();

    /// Replaces the selection with those characters that the rules let in. If they let in none, nothing changes.
    void Insert(std::string_view typed);
    /// Removes the selection, or else what lies before (-1) or after (+1) the caret.
    void Erase(int direction, By unit = By::Character);

private:
    /// Blanks, signs and all else lie in words of their own.
    enum class Kind { Blank, Sign, Letter };
    struct Stop {
        size_t position = 0;
        Kind before = Kind::Blank;
    };

    static Kind KindOf(char32_t character);
    /// The first stop at or after `position`, as an index.
    size_t StopAt(size_t position) const;
    char32_t Admit(const std::string& current, size_t position, char32_t character) const;
    void Replace(std::string newText, size_t newCaret);

    std::string text;
    bool rich = false;
    size_t caret = 0;
    size_t anchor = 0;
    /// Where the caret may stand, ascending, from 0 to the text's size.
    std::vector<Stop> stops{1};
};

}  // namespace engine
