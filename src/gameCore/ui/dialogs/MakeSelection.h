#pragma once

#include <deque>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "gameCore/ui/dialogs/DialogCallback.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// A question with a button for each choice, in any scene. Requests wait their turn.
class MakeSelection {
public:
    /// Gets the index of the choice. It is not called when the dialog is closed without one.
    using SelectionEvent = DialogCallback<int>;

    MakeSelection() = delete;

    static void Show(std::string content, std::vector<std::string> selectionDesc, SelectionEvent selectionEvent);
};

struct SelectionData {
    std::string content;
    std::vector<std::string> selectionDescs;
    MakeSelection::SelectionEvent selectionEvent;
};

class MakeSelectionItem : public Component {
public:
    void Init(int index, std::string_view desc, Callback<int> clickEvent);
    void OnClickBtnThis() { clickEvent(index); }

private:
    DECLARED(MakeSelectionItem);

    Ref<Label> textDesc;
    int index = 0;
    Callback<int> clickEvent;
};

class MakeSelectionView : public Component {
public:
    void Show(SelectionData request);
    /// Drops every request unanswered.
    void ClearAll();
    void OnClickItem(int index);
    void OnClickBtnClose();

private:
    DECLARED(MakeSelectionView);

    void ShowNext();
    void RefreshUI();
    void LoadItems();

    Ref<Label> textContent;
    /// Holds the choices, after a first child that is their template.
    Ref<Node> root;
    std::deque<SelectionData> stacks;
    std::optional<SelectionData> currentData;
};

}  // namespace tyrsk
