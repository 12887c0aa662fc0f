#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Makes the sprite or mesh of its node translucent while an AutoFadeCamera looks at it. The fade time runs down from
/// twice the duration: the first half fades away, the second comes back.
class AutoFade : public Component {
public:
    void FadeIn() { SetFadeTime(2 * fadeDuration); }
    void FadeOut() { SetFadeTime(0); }
    /// Says that the object is still in the way in this frame.
    void StayFrame() { bStayFrame = true; }
    void SetFadeTime(float seconds);
    /// A share of the opacity that the renderer was created with.
    void ChangeOpacity(float opacity);
    /// Once a frame; true when the fade has ended.
    bool UpdateFade();

    float fadeDuration = 1;
    /// The lowest opacity.
    float fadeLevel = 0.2f;

private:
    void OnCreate() override;

    float ownAlpha = 1;
    float fadeTime = 0;
    bool bStayFrame = false;
};

/// Fades whatever has an AutoFade and a collider straight ahead of its node.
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
