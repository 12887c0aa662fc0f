#pragma once

#include <cstdint>

namespace tyrsk {

/// What a load takes from its archive once that is open.
enum class ABLoadType : uint8_t {
    None,                ///< only opens the archive
    Unknow,              ///< the named asset, of any kind
    ObjectTemplate,      ///< a LayoutTemplate
    PoolObjectTemplate,  ///< the same, handed to ABObjectPool before the callbacks run
    AllSoundClip,
    SoundClip,  ///< an AudioClip
    AllShaderProgram,
    ShaderProgram,  ///< the renderer has no shaders, so none is ever found
    AllTextureImage,
    TextureImage,  ///< a Sprite that covers the whole picture
    AllSpriteImage,
    SpriteImage,  ///< a Sprite
    AllAnimationController,
    AnimationController,  ///< an AnimatorController
    AllTextResource,
    TextResource,  ///< a TextAsset
    ImageAtlas,    ///< a SpriteAtlas
};

}  // namespace tyrsk
