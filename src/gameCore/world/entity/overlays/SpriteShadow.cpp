#include "gameCore/world/entity/overlays/SpriteShadow.h"

#include <ranges>

#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Declare.h"
#include "gameBase/tools/SceneInstance.h"

namespace tyrsk {
namespace {

constexpr float kFirstAlpha = 0.9f;

}  // namespace

COMPONENT(SpriteShadow, Component) {}

COMPONENT(SpriteShadowPool, Component) {
    FIELD(spriteShadowDissipateSpeed);
}

SpriteShadow* SpriteShadow::CreateObject(Node* parentNode) {
    Node* node = Node::Create("SpriteShadow", parentNode);
    auto* shadow = node->Add<SpriteShadow>();
    shadow->renderer = node->Add<SpriteRenderer>();
    return shadow;
}

void SpriteShadow::Init(SpriteRenderer& sr, float speed) {
    renderer->sprite = sr.sprite;
    sr.color = Color();
    GetNode()->SetPosition(sr.GetNode()->Position());
    currentAlpha = kFirstAlpha;
    dissipateSpeed = speed;
    SetActive(true);
}

void SpriteShadow::UpdateAlpha() {
    if (IsFree()) return;
    currentAlpha -= dissipateSpeed;
    if (IsFree()) return SetActive(false);
    renderer->color = Color{1, 1, 1, currentAlpha};
}

void SpriteShadow::Clear() {
    SetActive(false);
    renderer->sprite = nullptr;
}

SpriteShadowPool* SpriteShadowPool::Instance() {
    return SceneInstance<SpriteShadowPool>::Get();
}

void SpriteShadowPool::OnCreate() {
    SceneInstance<SpriteShadowPool>::Set(this);
}

SpriteShadow* SpriteShadowPool::Aquire() {
    for (const Ref<SpriteShadow>& shadow : std::views::reverse(shadowList)) {
        if (shadow->IsFree()) return shadow.Get();
    }
    return shadowList.emplace_back(SpriteShadow::CreateObject(GetNode())).Get();
}

void SpriteShadowPool::PushShadow(SpriteRenderer* sr) {
    if (sr) Aquire()->Init(*sr, spriteShadowDissipateSpeed);
}

void SpriteShadowPool::Clear() {
    for (const Ref<SpriteShadow>& shadow : shadowList) shadow->Clear();
}

void SpriteShadowPool::OnUpdate() {
    for (const Ref<SpriteShadow>& shadow : shadowList) shadow->UpdateAlpha();
}

}  // namespace tyrsk
