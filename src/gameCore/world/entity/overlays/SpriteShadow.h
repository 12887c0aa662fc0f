#pragma once

#include <vector>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class SpriteRenderer;
}

namespace tyrsk {

/// An after-image: a copy of a sprite that stays in place and fades a little in every frame.
class SpriteShadow : public Component {
public:
    static SpriteShadow* CreateObject(Node* parentNode);

    bool IsFree() const { return currentAlpha <= 0; }
    /// Copies the sprite and position of `sr`, and removes the tint from `sr`.
    void Init(SpriteRenderer& sr, float speed);
    void UpdateAlpha();
    void Clear();

private:
    Ref<SpriteRenderer> renderer;
    float dissipateSpeed = 0.15f;
    float currentAlpha = 0;
};

/// Fades the scene's after-images and reuses them. Part of `<UnitOverlays>`.
class SpriteShadowPool : public Component {
public:
    /// Null outside a map.
    static SpriteShadowPool* Instance();

    SpriteShadow* Aquire();
    /// Leaves an after-image at the position of `sr`, which may be null.
    void PushShadow(SpriteRenderer* sr);
    void Clear();

    float spriteShadowDissipateSpeed = 0.1f;

private:
    void OnCreate() override;
    void OnUpdate() override;

    std::vector<Ref<SpriteShadow>> shadowList;
};

}  // namespace tyrsk
