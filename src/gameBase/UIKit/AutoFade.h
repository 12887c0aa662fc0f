#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Makes the sprite or mesh of its node translucent while it blocks the view of an AutoFadeCamera. `fadeTime` counts
/// down from 2 * fadeDuration: the first half fades the object out, the second half fades it in again.
class AutoFade : public Component {
public:
    void FadeIn() { SetFadeTime(2 * fadeDuration); }
    void FadeOut() { SetFadeTime(0); }
    /// Reports that the object still blocks the camera's view in this frame.
    void StayFrame() { bStayFrame = true; }
    void SetFadeTime(float seconds);
    /// `opacity` is relative to the renderer's original opacity.
    void ChangeOpacity(float opacity);
    /// Called once a frame. Returns true when the fade has ended.
    bool UpdateFade();

    float fadeDuration = 1;
    /// The opacity while the object is faded out.
    float fadeLevel = 0.2f;

private:
    void OnCreate() override;

    float ownAlpha = 1;
    float fadeTime = 0;
    bool bStayFrame = false;
};

/// Fades the objects straight ahead of its node that have an AutoFade and a collider.
class AutoFadeCamera : public Component {
public:
    uint32_t testFadeLayer = 0;
    int testFadeDistance = 15;

private:
    void OnUpdate() override;
    void OnDisable() override;

    std::vector<Ref<AutoFade>> fadeItems;
};

}  // namespace tyrsk
