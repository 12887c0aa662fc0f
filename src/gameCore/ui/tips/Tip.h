#pragma once

#include <string_view>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class BoxGroup;
class Label;
}  // namespace engine

namespace tyrsk {

/// The toast: a line of text that fades after a few seconds, in any scene.
class Tip {
public:
    static constexpr float kUsualSeconds = 3;

    Tip() = delete;

    /// Replaces the toast on screen at once. An empty text is ignored.
    static void Show(std::string_view content, float time = kUsualSeconds);
};

class TippingView : public Component {
public:
    void Show(std::string_view content, float time);

private:
    DECLARED(TippingView);

    void OnUpdate() override;

    Ref<Label> mText;
    Ref<BoxGroup> mCanvasGroup;
    float mShowTime = 0;
};

}  // namespace tyrsk
