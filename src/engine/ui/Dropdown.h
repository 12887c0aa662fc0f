#pragma once

#include <string>
#include <vector>

#include "engine/ui/Control.h"

namespace engine {

class Label;

/// Lets the player choose from a list that opens on a click. The list opens below the control, or above it if it does
/// not fit below and there is more space above.
class Dropdown : public Control, public ClickHandler {
public:
    const std::vector<std::string>& Options() const { return options; }
    /// Clamps the value to the new options without firing onChange.
    void SetOptions(const std::vector<std::string>& options);

    /// The index of the chosen option; 0 when there are no options.
    int Value() const { return value; }
    /// Clamps `value` to the options. If the value changes, SetValue fires onChange at once.
    void SetValue(int value) { Set(value, true); }
    void SetValueSilently(int value) { Set(value, false); }

    bool IsOpen() const;
    void OpenList();
    void CloseList();

    void OnPointerClick(const PointerEvent&) override;

    Event<int> onChange;
    Ref<Label> caption;
    /// The node that is active while the list is open.
    Ref<Node> popup;
    Ref<Box> list;
    /// The template of a row: a Button with a label, and a child "select" that marks the chosen option.
    Ref<Node> row;

protected:
    void OnCreate() override { Set(value, false); }
    void OnDisable() override { CloseList(); }

private:
    void Set(int value, bool notify);
    void MakeRows();
    void PlaceList();

    std::vector<std::string> options;
    int value = 0;
    std::vector<Ref<Node>> rows;
};

}  // namespace engine
