#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace engine {
class Image;
}

namespace tyrsk {

/// Covers the screen with a colour over a set time, and uncovers it again. A time of 0 or less counts as one second.
class ScreenFade : public Component {
public:
    enum class FadeMode { fadeNo, fadeIn, fadeOut };

    /// The opacity is ignored.
    void SetFadeColor(const Color& color) { fadeColor = color; }
    void FadeIn(float timelen, std::function<void()> callback = {});
    /// False, and nothing happens, unless the last fade was FadeIn.
    bool FadeOut(float timelen, std::function<void()> callback = {});

private:
    void OnCreate() override;
    void OnUpdate() override;
    /// Returns the time that the fade takes.
    float Begin(FadeMode mode, float timelen);

    FadeMode fadeMode = FadeMode::fadeNo;
    float fadeSpeed = 0;
    Ref<Image> image;
    Color fadeColor = Color::kClear;
};

}  // namespace tyrsk
