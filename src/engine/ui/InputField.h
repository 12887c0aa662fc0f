#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/text/TextEditor.h"
#include "engine/ui/Control.h"

namespace engine {

class InputText;
class Label;

/// A text that the player edits: `<Input>`. A press gives it the keyboard focus. It loses the focus on Return (except
/// in a multiline field), on Escape, and on a press elsewhere. Positions in the text are byte offsets.
class InputField : public Control, public FocusHandler, public DragHandler {
public:
    /// Whether an input field has the keyboard focus. Other code must then ignore the keys.
    static bool IsAnyEditing();

    const std::string& Text() const { return editor.Text(); }
    /// Ignores the limit and the validator. If the text changes, the caret moves to the end, and SetText fires
    /// onChange.
    void SetText(std::string_view text);
    void SetTextSilently(std::string_view text);

    size_t Caret() const { return editor.Caret(); }
    /// Moves the caret to the first position at or after `position` that does not split a character, tag or link.
    void SetCaret(size_t position);
    void SelectAll();

    bool IsEditing() const { return editing; }
    void Focus();
    void Unfocus();

    /// The maximum number of UTF-16 units that the player can enter; 0 for no limit.
    int Limit() const { return editor.rules.limit; }
    void SetLimit(int limit) { editor.rules.limit = limit; }
    TextEditor::Content Content() const { return editor.rules.content; }
    void SetContent(TextEditor::Content content) { editor.rules.content = content; }
    /// Sets a function that can replace or reject each typed or pasted character. It is used while `owner` exists
    /// (null: always).
    void SetValidator(Tracked* owner, TextEditor::Validator validator);
    /// A password field shows dots and prevents copying. It does not accept text from input methods.
    bool IsPassword() const { return password; }
    void SetPassword(bool password);
    /// In a multiline field, Return starts a new line.
    bool IsMultiline() const { return editor.rules.multiline; }
    void SetMultiline(bool multiline);
    /// Whether tags are displayed as formatting, as in a Label. The caret then treats a sprite or a link as one
    /// character.
    bool IsRich() const { return editor.IsRich(); }
    void SetRich(bool rich);

    void OnPointerDown(const PointerEvent& event) override;
    bool TakesDrag(const PointerEvent&) const override { return editing; }
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnFocusGained() override;
    void OnFocusLost() override;

    Event<std::string> onChange;
    /// Fired when Return is pressed in a single-line field. onEndEdit follows, unless a handler calls Focus to keep the
    /// keyboard focus.
    Event<std::string> onSubmit;
    Event<> onFocus;
    /// Fired when the field loses the keyboard focus, but not when the field is hidden or destroyed while it has the
    /// focus.
    Event<std::string> onEndEdit;

    /// Whether getting the focus selects the whole text, so that typing replaces it. The first press then keeps the
    /// selection. Useful for numbers.
    bool selectOnFocus = false;

    Ref<InputText> display;
    /// Shown while there is no text.
    Ref<Label> hint;
    /// Replaces the hint after a password field has rejected an input method, until text is entered.
    Ref<Label> refusal;
    /// Shown while editing.
    Ref<Node> focusMark;
    /// The field that gets the keyboard focus when Tab is pressed.
    Ref<InputField> next;

protected:
    void OnCreate() override { Refresh(); }
    void OnDisable() override;

private:
    void OnUpdate() override;

    /// Handles this frame's input events before the index `end`, except those that have already been handled.
    void Read(size_t end);
    /// Handles this frame's events before the first press. Presses are handled before the updates, but text typed
    /// before a press must still be inserted first.
    void ReadUpToPress();
    void Handle(const InputEvent& event);
    void HandleKey(const InputEvent& event);
    void HandleShortcut(KeyCode key);
    void RefuseComposition();
    void HandleLeavingKey(KeyCode key);
    void MoveByLine(int direction, bool select);
    /// Moves the caret to the beginning (-1) or the end (+1) of the line, or of the whole text while Control is held.
    void MoveToEnd(int direction, const InputEvent& event);
    void StopEditing();
    void Refresh();
    /// Convert between offsets into the text and into the displayed text.
    size_t ToDisplayed(size_t position) const;
    size_t FromDisplayed(size_t position) const;

    TextEditor editor;
    bool password = false;
    bool editing = false;
    bool refused = false;
    /// Whether the next press keeps the selection that `selectOnFocus` made. Any typing ends this.
    bool keepsSelection = false;
    /// The text that the input method is composing, and the caret in it as a byte offset.
    std::string composition;
    size_t compositionCaret = 0;
    int64_t focusFrame = 0;
    int64_t readFrame = 0;
    size_t eventsRead = 0;  // the number of events handled in the frame `readFrame`
    double blinkStart = 0;
};

}  // namespace engine
