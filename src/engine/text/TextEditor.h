#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The text, caret and selection of an input field, and the rules for typed text. Positions are byte offsets into
/// Text(). The caret is never inside a character, which may be an emoji made of several code points. In rich text, it
/// is also never inside a tag or a link.
class TextEditor {
public:
    enum class Content { Any, Integer, Decimal, Alphanumeric };
    enum class StepUnit { Character, Word };

    /// Receives the present text, the index of the new character in UTF-16 units, and the character. Returns the
    /// character to insert, or 0 to reject it.
    using Validator = std::function<char32_t(const std::string& text, int charIndex, char32_t added)>;

    /// These apply to text that the player types or pastes, but not to SetText.
    struct Rules {
        Content content = Content::Any;
        int limit = 0;  ///< in UTF-16 units; 0 for none
        bool multiline = false;
        Validator validator;
    };

    Rules rules;

    const std::string& Text() const { return text; }
    /// Also puts the caret at the end.
    void SetText(std::string newText);
    bool IsRich() const { return rich; }
    void SetRich(bool isRich);

    size_t Caret() const { return caret; }
    /// Moves the caret to the first valid position at or after `position`. With `select`, extends the selection.
    void MoveTo(size_t position, bool select = false);
    /// Moves the caret back (-1) or forward (+1) by one character, or to the beginning of a word. If there is a
    /// selection and `select` is false, moves to the beginning or end of the selection instead.
    void Step(int direction, bool select = false, StepUnit unit = StepUnit::Character);

    bool HasSelection() const { return anchor != caret; }
    size_t SelectionBegin() const { return std::min(anchor, caret); }
    size_t SelectionEnd() const { return std::max(anchor, caret); }
    std::string Selection() const;
    void SelectAll();
    /// Selects the word at the caret. Adjacent blanks, or adjacent punctuation marks, also count as a word.
    void SelectWord();

    /// Replaces the selection with those characters that the rules allow. If they allow none, nothing changes.
    void Insert(std::string_view typed);
    /// Removes the selection. Without one, removes the character or word before (-1) or after (+1) the caret.
    void Erase(int direction, StepUnit unit = StepUnit::Character);

private:
    /// A word consists only of blanks, only of signs (punctuation and symbols), or only of other characters.
    enum class Kind { Blank, Sign, Letter };
    struct CaretStop {
        size_t position = 0;
        Kind before = Kind::Blank;
    };

    static Kind KindOf(char32_t character);
    /// Returns the index of the first stop at or after `position`.
    size_t StopAt(size_t position) const;
    char32_t ApplyRules(const std::string& current, size_t position, char32_t character) const;
    void Replace(std::string newText, size_t newCaret);

    std::string text;
    bool rich = false;
    size_t caret = 0;
    size_t anchor = 0;
    /// The valid caret positions, ascending, from 0 to the text's size.
    std::vector<CaretStop> stops{1};
};

}  // namespace engine
