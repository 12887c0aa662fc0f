#pragma once

#include <cstdint>
#include <span>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class Skeleton;
}

namespace tyrsk {

/// Dresses a figure in the skin "character-combined", made of the skins that these HeaderImage records name. Unknown
/// ids and skins are passed over; false, and nothing changes, when none is left.
bool ApplyAppearance(Skeleton& skeleton, std::span<const int32_t> appearance);
bool ApplyAppearance(Skeleton& skeleton, std::span<const int16_t> appearance);

/// On a base model: dresses the skeleton beneath it.
class GameAvatarSkin : public Component {
public:
    void UpdateCharacterSkin(std::span<const int32_t> appearance);
    /// Turns the hair yellow.
    void UpdateCharacterSkinColor();

private:
    Skeleton* FindSkeleton() const;
};

}  // namespace tyrsk
