#pragma once

#include <cstdint>

namespace tyrsk {

/// The kind of asset that a request loads from an archive.
enum class ABLoadType : uint8_t {
    None,                ///< only opens the archive
    Unknow,              ///< the named asset, of any type
    ObjectTemplate,      ///< a LayoutTemplate
    PoolObjectTemplate,  ///< a LayoutTemplate that is also passed to ABObjectPool
    AllSoundClip,
    SoundClip,  ///< an AudioClip
    AllShaderProgram,
    ShaderProgram,  ///< finds nothing, because the renderer has no shaders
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
