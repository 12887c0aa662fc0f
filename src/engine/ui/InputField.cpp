#include "engine/ui/InputField.h"

#include <cmath>

#include "Zevrin.CoreModule/Utf16.h"
#include "engine/input/Input.h"
#include "engine/layout/Element.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/BoxElement.h"
#include "engine/ui/InputText.h"
#include "engine/ui/Panel.h"
#include "engine/ui/PointerRouter.h"

namespace engine {

namespace {

constexpr std::string_view kPasswordDot = "•";
constexpr double kBlinkPeriod = 1.0;

/// Returns the byte offset after the given number of characters.
size_t Skip(std::string_view text, size_t characters) {
    size_t offset = 0;
    for (; characters > 0 && offset < text.size(); --characters) NextCodePoint(text, offset);
    return offset;
}

bool IsPress(const InputEvent& event) {
    return event.type == InputEvent::Type::PointerDown;
}

/// Whether the event can move the keyboard focus to another field.
bool MovesFocus(const InputEvent& event) {
    return IsPress(event) || (event.type == InputEvent::Type::KeyDown && event.key == KeyCode::Tab);
}

/// Returns the index of this frame's first matching event, if there is one.
std::optional<size_t> Find(bool (*matches)(const InputEvent&)) {
    const std::span<const InputEvent> events = Input::Events();
    const auto found = std::ranges::find_if(events, matches);
    return found == events.end() ? std::nullopt : std::optional(size_t(found - events.begin()));
}

}  // namespace

ENUM_NAMES(TextEditor::Content, Any, Integer, Decimal, Alphanumeric)

COMPONENT(InputField, Control) {
    FIELD(display, selectOnFocus, onChange, onSubmit, onFocus, onEndEdit);
    OPTIONAL(hint, refusal, focusMark, next);
    PROPERTY(text, Text, SetTextSilently);
    PROPERTY(limit, Limit, SetLimit);
    PROPERTY(content, Content, SetContent);
    PROPERTY(password, IsPassword, SetPassword);
    PROPERTY(multiline, IsMultiline, SetMultiline);
    PROPERTY(rich, IsRich, SetRich);
    HANDLER(Focus);
}

ELEMENT(Input) {
    AddBox(element);
    element.Add<Panel>();
    element.Add<InputField>()->shaded = false;
}

bool InputField::IsAnyEditing() {
    const Node* focused = PointerRouter::Instance().Focused();
    const InputField* field = focused ? focused->Get<InputField>() : nullptr;
    return field && field->IsEditing();
}

void InputField::SetText(std::string_view text) {
    if (text == Text()) return;
    SetTextSilently(text);
    onChange(std::string(Text()));
}

void InputField::SetTextSilently(std::string_view text) {
    if (text == Text()) return;
    editor_.SetText(std::string(text));
    Refresh();
}

void InputField::SetCaret(size_t position) {
    editor_.MoveTo(position);
    Refresh();
}

void InputField::SelectAll() {
    editor_.SelectAll();
    Refresh();
}

void InputField::SetValidator(Tracked* owner, TextEditor::Validator validator) {
    editor_.rules.validator = [owner = Ref<Tracked>(owner), owned = owner != nullptr, validator = std::move(validator)](
                                  const std::string& text, int index, char32_t added) {
        return validator && (owner || !owned) ? validator(text, index, added) : added;
    };
}

void InputField::SetPassword(bool password) {
    password_ = password;
    Refresh();
}

void InputField::SetMultiline(bool multiline) {
    editor_.rules.multiline = multiline;
    Refresh();
}

void InputField::SetRich(bool rich) {
    editor_.SetRich(rich);
    Refresh();
}

void InputField::Focus() {
    if (!IsLive() || !IsInteractable()) return;
    focusFrame_ = Time::FrameCount();
    PointerRouter::Instance().SetFocus(GetNode());
}

void InputField::Unfocus() {
    if (PointerRouter::Instance().Focused() == GetNode()) PointerRouter::Instance().SetFocus(nullptr);
}

void InputField::OnFocusGained() {
    if (editing_ || !IsInteractable()) return;
    editing_ = true;
    focusFrame_ = readFrame_ = Time::FrameCount();
    const auto move = Find(MovesFocus);
    eventsRead_ = move ? *move + 1 : 0;  // earlier events were meant for another field
    if (selectOnFocus) editor_.SelectAll();
    keepsSelection_ = selectOnFocus;
    Refresh();
    onFocus();
}

void InputField::OnFocusLost() {
    if (!editing_) return;
    ReadUpToPress();
    StopEditing();
    onEndEdit(std::string(Text()));
}

void InputField::OnDisable() {
    if (!editing_) return;
    StopEditing();
    Unfocus();
}

void InputField::StopEditing() {
    editing_ = false;
    composition_.clear();
    editor_.MoveTo(editor_.Caret());
    Input::StopTextInput();
    Refresh();
}

void InputField::OnPointerDown(const PointerEvent& event) {
    Control::OnPointerDown(event);
    if (!IsInteractable() || !composition_.empty()) return;
    ReadUpToPress();
    if (std::exchange(keepsSelection_, false) && editor_.HasSelection()) return;
    // Find the position in the text before editing begins, because the text then scrolls to the old caret.
    editor_.MoveTo(FromDisplayed(display->PositionAt(event.position)), editing_ && Input::GetKey(KeyCode::Shift));
    if (event.clickCount == 2) editor_.SelectWord();
    if (event.clickCount > 2) editor_.SelectAll();
    Focus();
    OnFocusGained();
    Refresh();
}

void InputField::OnBeginDrag(const PointerEvent& event) {
    if (selectOnFocus) editor_.MoveTo(FromDisplayed(display->PositionAt(event.pressPosition)));
}

void InputField::OnDrag(const PointerEvent& event) {
    if (!editing_ || !composition_.empty()) return;
    editor_.MoveTo(FromDisplayed(display->PositionAt(event.position)), true);
    Refresh();
}

void InputField::OnEndDrag(const PointerEvent&) {
    // Without a selection, the player meant to click, but moved the pointer slightly.
    if (selectOnFocus && !editor_.HasSelection()) SelectAll();
}

void InputField::OnUpdate() {
    if (!editing_) return;
    if (!IsInteractable()) return Unfocus();
    Read(Input::Events().size());
    if (!editing_) return;
    display->ShowCaret(std::fmod(Time::RealPrecise() - blinkStart_, kBlinkPeriod) < kBlinkPeriod / 2);
    Input::StartTextInput(display->CaretScreenRect());
}

void InputField::Read(size_t end) {
    if (std::exchange(readFrame_, Time::FrameCount()) != Time::FrameCount()) eventsRead_ = 0;
    while (editing_ && eventsRead_ < end) Handle(Input::Events()[eventsRead_++]);
}

void InputField::ReadUpToPress() {
    if (const auto press = Find(IsPress)) Read(*press);
}

void InputField::Handle(const InputEvent& event) {
    using enum InputEvent::Type;
    if (event.type != Text && event.type != Composition && event.type != KeyDown) return;
    if (event.type == Composition && password_) {
        if (!event.text.empty()) RefuseComposition();
        return;
    }

    // The system sends an empty composition whenever a field gets the focus.
    if (event.type != Composition || !event.text.empty()) keepsSelection_ = false;
    const std::string before = editor_.Text();
    if (event.type == Text) {
        composition_.clear();
        editor_.Insert(event.text);
    } else if (event.type == Composition) {
        composition_ = event.text;
        compositionCaret_ = Skip(composition_, static_cast<size_t>(std::max(event.caret, 0)));
    } else if (event.key == KeyCode::Escape || event.key == KeyCode::Tab ||
               (event.key == KeyCode::Return && !IsMultiline())) {
        return HandleLeavingKey(event.key);
    } else {
        HandleKey(event);
    }
    Refresh();
    if (editor_.Text() != before) onChange(std::string(editor_.Text()));
}

void InputField::RefuseComposition() {
    Unfocus();  // otherwise the next keys that the input method does not consume would be entered
    SetText("");
    refused_ = true;
    Refresh();
}

void InputField::HandleLeavingKey(KeyCode key) {
    // The key that gave this field the focus must not also take it away.
    if (focusFrame_ == Time::FrameCount()) return;
    if (key == KeyCode::Tab) {
        if (next) next->Focus();
        return;
    }
    if (key == KeyCode::Return) onSubmit(std::string(Text()));
    if (focusFrame_ != Time::FrameCount()) Unfocus();
}

void InputField::HandleKey(const InputEvent& event) {
    const TextEditor::StepUnit unit = event.control ? TextEditor::StepUnit::Word : TextEditor::StepUnit::Character;
    switch (event.key) {
        case KeyCode::Backspace: return editor_.Erase(-1, unit);
        case KeyCode::Delete: return editor_.Erase(+1, unit);
        case KeyCode::Left: return editor_.Step(-1, event.shift, unit);
        case KeyCode::Right: return editor_.Step(+1, event.shift, unit);
        case KeyCode::Up: return MoveByLine(-1, event.shift);
        case KeyCode::Down: return MoveByLine(+1, event.shift);
        case KeyCode::Home: return MoveToEnd(-1, event);
        case KeyCode::End: return MoveToEnd(+1, event);
        case KeyCode::Return: return editor_.Insert("\n");
        default:
            if (event.control) HandleShortcut(event.key);
    }
}

void InputField::HandleShortcut(KeyCode key) {
    if (key == KeyCode::A) editor_.SelectAll();
    if (key == KeyCode::V) editor_.Insert(Input::Clipboard());
    if ((key == KeyCode::C || key == KeyCode::X) && editor_.HasSelection() && !password_) {
        Input::SetClipboard(editor_.Selection());
        if (key == KeyCode::X) editor_.Erase(-1);
    }
}

void InputField::MoveByLine(int direction, bool select) {
    if (!IsMultiline()) return;
    const Rect caret = display->CaretScreenRect();
    const Vec2 point{caret.x, caret.Center().y - static_cast<float>(direction) * caret.height};
    editor_.MoveTo(FromDisplayed(display->PositionAt(point)), select);
}

void InputField::MoveToEnd(int direction, const InputEvent& event) {
    if (event.control) return editor_.MoveTo(direction < 0 ? 0 : Text().size(), event.shift);
    constexpr float kBeyondAnyLine = 1e6f;
    const Vec2 point{static_cast<float>(direction) * kBeyondAnyLine, display->CaretScreenRect().Center().y};
    editor_.MoveTo(FromDisplayed(display->PositionAt(point)), event.shift);
}

size_t InputField::ToDisplayed(size_t position) const {
    return password_ ? ToUtf32(std::string_view(Text()).substr(0, position)).size() * kPasswordDot.size() : position;
}

size_t InputField::FromDisplayed(size_t position) const {
    return password_ ? Skip(Text(), position / kPasswordDot.size()) : position;
}

void InputField::Refresh() {
    if (!IsCreated() || !display) return;
    std::string shown = password_ ? "" : Text();
    while (password_ && shown.size() < ToDisplayed(Text().size())) shown += kPasswordDot;

    InputText::Marks marks{ToDisplayed(Caret()), ToDisplayed(editor_.SelectionBegin()),
                           ToDisplayed(editor_.SelectionEnd())};
    if (!composition_.empty()) {
        shown.replace(marks.begin, marks.end - marks.begin, composition_);
        marks = {marks.begin + compositionCaret_, marks.begin, marks.begin + composition_.size(), true};
    }
    display->Restyle([this](TextStyle& style) {
        style.rich = IsRich();
        style.wrap = IsMultiline();
        style.verticalAlign = IsMultiline() ? TextVerticalAlign::Top : TextVerticalAlign::Middle;
        style.overflow = TextOverflow::Allow;
    });
    display->SetText(shown);
    display->SetMarks(editing_ ? std::optional(marks) : std::nullopt);
    blinkStart_ = Time::RealPrecise();

    if (!shown.empty()) refused_ = false;
    if (refusal) refusal->SetActive(refused_);
    if (hint) {
        hint->Restyle([this](TextStyle& style) { style.verticalAlign = display->Style().verticalAlign; });
        hint->SetActive(shown.empty() && !refused_);
    }
    if (focusMark) focusMark->SetActive(editing_);
}

}  // namespace engine
