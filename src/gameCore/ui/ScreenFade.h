#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace engine {
class Image;
}

namespace tyrsk {

/// Fades the screen to a colour and back. A duration of 0 or less counts as one second.
class ScreenFade : public Component {
public:
    enum class FadeMode { fadeNo, fadeIn, fadeOut };

    /// Ignores the colour's opacity.
    void SetFadeColor(const Color& color) { fadeColor = color; }
    void FadeIn(float timelen, std::function<void()> callback = {});
    /// Does nothing and returns false unless the last fade was FadeIn.
    bool FadeOut(float timelen, std::function<void()> callback = {});

private:
    void OnCreate() override;
    void OnUpdate() override;
    /// Returns the duration of the fade in seconds.
    float Begin(FadeMode mode, float timelen);

    FadeMode fadeMode = FadeMode::fadeNo;
    float fadeSpeed = 0;
    Ref<Image> image;
    Color fadeColor = Color::kClear;
};

}  // namespace tyrsk
