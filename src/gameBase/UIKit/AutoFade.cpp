/*
 * Finds faded objects with a ray in each frame and advances their fades. The camera lists each
 * object that the ray hits, reports the hit through StayFrame and then calls UpdateFade, which
 * uses up that report; the order matters, or the object would fade back in while it is still hit.
 */
#include "gameBase/UIKit/AutoFade.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <utility>

#include "engine/render/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Physics.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"

namespace tyrsk {
namespace {

constexpr size_t kMostHits = 8;

Color* RendererColor(const Node& node) {
    if (auto* sprite = node.Get<SpriteRenderer>()) return &sprite->color;
    if (auto* mesh = node.Get<MeshRenderer>()) return &mesh->color;
    return nullptr;
}

}  // namespace

COMPONENT(AutoFade, Component) {
    FIELD(fadeDuration, fadeLevel);
}

COMPONENT(AutoFadeCamera, Component) {
    FIELD(testFadeLayer, testFadeDistance);
}

void AutoFade::OnCreate() {
    // Later opacities are multiplied by this value, so repeated changes do not add up.
    if (const Color* color = RendererColor(*GetNode())) ownAlpha = color->a;
}

void AutoFade::SetFadeTime(float seconds) {
    fadeTime = seconds;
    const bool fading = seconds > 0 && fadeDuration > 0;
    // With a duration of 1 and a level of 0.2, time 2 gives opacity 1, time 1 gives 0.2 and time
    // 0.5 gives 0.6.
    ChangeOpacity(fading ? Lerp(fadeLevel, 1.0f, std::abs(seconds - fadeDuration) / fadeDuration) : 1);
}

void AutoFade::ChangeOpacity(float opacity) {
    if (Color* color = RendererColor(*GetNode())) color->a = ownAlpha * Clamp01(opacity);
}

bool AutoFade::UpdateFade() {
    if (std::exchange(bStayFrame, false)) {
        // Time stands still in the second half while the object is hit, which holds its opacity.
        if (fadeTime < fadeDuration) return false;
    } else if (fadeTime > fadeDuration) {
        // With a duration of 1, time 1.7 becomes 0.3; both give the same opacity.
        fadeTime = 2 * fadeDuration - fadeTime;  // starts fading back in from the current opacity
    }
    SetFadeTime(fadeTime - Time::Delta());
    return fadeTime <= 0;
}

void AutoFadeCamera::OnUpdate() {
    const Ray ray{GetNode()->Position(), GetNode()->Rotation() * Vec3(0, 0, 1)};
    std::array<RaycastHit, kMostHits> hitsCache;
    for (size_t i = Physics::RaycastAll(ray, float(testFadeDistance), testFadeLayer, hitsCache); i-- > 0;) {
        AutoFade* fade = hitsCache[i].collider->GetNode()->Get<AutoFade>();
        if (!fade) continue;
        fade->StayFrame();
        // A listed fade must not start again, or its time would jump back in every frame.
        if (std::ranges::count(fadeItems, fade, &Ref<AutoFade>::Get) > 0) continue;
        fadeItems.emplace_back(fade);
        fade->FadeIn();
    }
    std::erase_if(fadeItems, [](const Ref<AutoFade>& fade) { return !fade || fade->UpdateFade(); });
}

void AutoFadeCamera::OnDisable() {
    // Empties the list and restores each object's own opacity at once.
    for (const Ref<AutoFade>& fade : std::exchange(fadeItems, {})) {
        if (fade) fade->FadeOut();
    }
}

}  // namespace tyrsk
