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

/// Shows a question with a button for each choice. Works in every scene except the updater's. Further requests wait
/// until the current one is answered.
class MakeSelection {
public:
    /// Receives the index of the choice. Not called when the player closes the dialog without a choice.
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
    /// Discards all requests without calling their callbacks.
    void ClearAll();
    void OnClickItem(int index);
    void OnClickBtnClose();

private:
    DECLARED(MakeSelectionView);

    void ShowNext();
    void RefreshUI();
    void LoadItems();

    Ref<Label> textContent;
    /// The parent of the choices. Its first child is their template.
    Ref<Node> root;
    std::deque<SelectionData> stacks;
    std::optional<SelectionData> currentData;
};

}  // namespace tyrsk
