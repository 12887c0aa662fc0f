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

/// Suggests, in the label "SearchText", how the text of its input field may go on; Tab accepts: `<SearchInput>`.
class InputSearchText : public Component {
public:
    /// The first candidate that begins with `text`; "" for none, and for an empty text.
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
