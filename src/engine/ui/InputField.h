#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/text/TextEditor.h"
#include "engine/ui/Control.h"

namespace engine {

class InputText;
class Label;

/// A text that the player edits: `<Input>`. A press gives it the keyboard; Return, Escape or a press elsewhere takes
/// that away. Positions in the text are byte offsets.
class InputField : public Control, public FocusHandler, public DragHandler {
public:
    /// Whether the keyboard belongs to an input field, so that its keys mean nothing else.
    static bool IsAnyEditing();

    const std::string& Text() const { return editor_.Text(); }
    /// Neither the limit nor the validator applies. Puts the caret at the end and fires onChange, if it is a change.
    void SetText(std::string_view text);
    void SetTextSilently(std::string_view text);

    size_t Caret() const { return editor_.Caret(); }
    /// Goes to the first place at or after `position` that splits no character, tag or link.
    void SetCaret(size_t position);
    void SelectAll();

    bool IsEditing() const { return editing_; }
    void Focus();
    void Unfocus();

    /// The most UTF-16 units that the player can enter; 0 for no limit.
    int Limit() const { return editor_.rules.limit; }
    void SetLimit(int limit) { editor_.rules.limit = limit; }
    TextEditor::Content Content() const { return editor_.rules.content; }
    void SetContent(TextEditor::Content content) { editor_.rules.content = content; }
    /// Asked about each character typed or pasted, for as long as `owner` lives.
    void SetValidator(Tracked* owner, TextEditor::Validator validator);
    /// Shows dots, lets nothing be copied, and takes nothing from an input method, whose choices nobody could see.
    bool IsPassword() const { return password_; }
    void SetPassword(bool password);
    /// Return then starts a new line.
    bool IsMultiline() const { return editor_.rules.multiline; }
    void SetMultiline(bool multiline);
    /// Shows tags as a label does. A sprite or a link is then passed over and erased as one character.
    bool IsRich() const { return editor_.IsRich(); }
    void SetRich(bool rich);

    void OnPointerDown(const PointerEvent& event) override;
    bool TakesDrag(const PointerEvent&) const override { return editing_; }
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnFocusGained() override;
    void OnFocusLost() override;

    Event<std::string> onChange;
    /// Return was pressed; onEndEdit follows, unless a handler calls Focus to keep the keyboard here.
    Event<std::string> onSubmit;
    Event<> onFocus;
    /// The field has lost the keyboard, in whatever way but by being hidden.
    Event<std::string> onEndEdit;

    /// Whether getting the keyboard selects its content, as suits a number: what is typed then replaces it.
    bool selectOnFocus = false;

    Ref<InputText> display;
    /// Shown while there is no text.
    Ref<Label> hint;
    /// Shown instead once a password field has turned an input method away, until there is a text.
    Ref<Label> refusal;
    /// Shown while editing.
    Ref<Node> focusMark;
    /// Where Tab takes the keyboard.
    Ref<InputField> next;

protected:
    void OnCreate() override { Refresh(); }
    void OnDisable() override;

private:
    void OnUpdate() override;

    /// This frame's events up to there, each once.
    void Read(size_t end);
    /// A press that moves the caret or takes the keyboard away comes ahead of the updates, but after what was typed.
    void ReadUpToPress();
    void Handle(const InputEvent& event);
    void HandleKey(const InputEvent& event);
    void HandleShortcut(KeyCode key);
    void RefuseComposition();
    void HandleLeavingKey(KeyCode key);
    void MoveByLine(int direction, bool select);
    /// To the beginning (-1) or the end (+1) of the line, or with Control of the text.
    void MoveToEnd(int direction, const InputEvent& event);
    void StopEditing();
    void Refresh();
    /// Between offsets into the text and into what is displayed for it.
    size_t ToDisplayed(size_t position) const;
    size_t FromDisplayed(size_t position) const;

    TextEditor editor_;
    bool password_ = false;
    bool editing_ = false;
    bool refused_ = false;
    /// What the input method has so far, and its own caret in bytes.
    std::string composition_;
    size_t compositionCaret_ = 0;
    int64_t focusFrame_ = 0;
    int64_t readFrame_ = 0;
    size_t eventsRead_ = 0;  // of that frame
    double blinkStart_ = 0;
};

}  // namespace engine
