#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace tyrsk {

/// Shows a suggestion for the text of its input field in the label "SearchText". Tab accepts the suggestion:
/// `<SearchInput>`.
class InputSearchText : public Component {
public:
    /// Returns the first entry of SearchSources that begins with `text`. Empty when there is none or `text` is empty.
    std::string GetMatchSources(std::string_view text) const;
    void UpdateSearchText(std::string_view text);

    std::vector<std::string> SearchSources;

private:
    void OnCreate() override;
    void OnUpdate() override;

    Ref<InputField> mInputField;
    Ref<Label> mText;
};

}  // namespace tyrsk
