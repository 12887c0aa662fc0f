#pragma once

#include <optional>

#include "Zevrin.CoreModule/TextFormatter.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// Fills a text template such as "等级{lv}" from DataCache, each time that the text is shown.
class RolePropDesc : public Component {
public:
    void RefreshString();

    /// The label with the text. By default, the label on the same node.
    Ref<Label> mText;

private:
    void OnCreate() override;
    void OnEnable() override { RefreshString(); }

    std::optional<TextFormatter> formatter;
};

}  // namespace tyrsk
