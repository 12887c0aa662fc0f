#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// AppGUI's box for a long explanation.
class DescView : public Component {
public:
    static void Show(const std::string& text);
    static void Hide();

    /// Sets the text and shows the box.
    void SetText(const std::string& text);
    void Close() { SetActive(false); }

private:
    DECLARED(DescView);

    Ref<Label> mText;
};

}  // namespace tyrsk
