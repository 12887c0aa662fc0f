#pragma once

#include <string_view>

#include "engine/ui/BoxPart.h"
#include "gameBase/Prelude.h"

namespace engine {
class BoxGroup;
class Label;
}  // namespace engine

namespace tyrsk {

/// Shows a toast: a line of text that fades out after a few seconds. Works in every scene except the updater's.
class Tip {
public:
    static constexpr float kUsualSeconds = 3;

    Tip() = delete;

    /// Replaces the current toast at once. Ignores an empty text.
    static void Show(std::string_view content, float time = kUsualSeconds);
};

class TippingView : public BoxPart {
public:
    void Show(std::string_view content, float time);

private:
    DECLARED(TippingView);

    void OnCreate() override { foot = GetBox()->AnchoredPosition(); }
    void OnUpdate() override;
    void StepAboveNotices();

    Ref<Label> mText;
    Ref<BoxGroup> mCanvasGroup;
    float showTime = 0;
    Vec2 foot{0};
};

}  // namespace tyrsk
