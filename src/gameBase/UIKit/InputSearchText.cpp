/*
 * Completes typed text from a fixed list. Events of the input field update the suggestion label,
 * and OnUpdate copies the label's text into the field when Tab is pressed during editing.
 */
#include "gameBase/UIKit/InputSearchText.h"

#include "engine/input/Input.h"
#include "engine/scene/Declare.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

namespace tyrsk {

COMPONENT(InputSearchText, Component) {
    FIELD(SearchSources);
}

void InputSearchText::OnCreate() {
    mInputField = GetNode()->Require<InputField>();
    if (const Node* label = GetNode()->Find("SearchText")) mText = label->Get<Label>();
    // A field that is not being edited passes empty text, which clears the suggestion.
    const auto suggest = [this] { UpdateSearchText(mInputField->IsEditing() ? mInputField->Text() : ""); };
    mInputField->onChange.Add(this, suggest);
    mInputField->onFocus.Add(this, suggest);
    mInputField->onEndEdit.Add(this, [this] { UpdateSearchText(""); });
}

std::string InputSearchText::GetMatchSources(std::string_view text) const {
    if (text.empty()) return {};
    for (const std::string& candidate : SearchSources) {
        // The order of the list decides between several matches: "ap" with "apple" before "apply"
        // gives "apple". Upper and lower case are distinct.
        if (candidate.starts_with(text)) return candidate;
    }
    return {};
}

void InputSearchText::UpdateSearchText(std::string_view text) {
    if (mText) mText->SetText(GetMatchSources(text));
}

void InputSearchText::OnUpdate() {
    if (!Input::GetKeyDown(KeyCode::Tab) || !mText || !mInputField || !mInputField->IsEditing()) return;
    // When there is no suggestion, keep the typed text.
    if (!mText->Text().empty()) mInputField->SetText(std::string(mText->Text()));
}

}  // namespace tyrsk
