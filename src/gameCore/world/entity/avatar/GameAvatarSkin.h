#pragma once

#include <cstdint>
#include <span>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class Skeleton;
}

namespace tyrsk {

/// Gives a figure the skin "character-combined", which combines the skins of these HeaderImage records. Ignores unknown
/// ids and skins. If none is left, changes nothing and returns false.
bool ApplyAppearance(Skeleton& skeleton, std::span<const int32_t> appearance);
bool ApplyAppearance(Skeleton& skeleton, std::span<const int16_t> appearance);

/// On a base model: sets the skin of the skeleton below it.
class GameAvatarSkin : public Component {
public:
    void UpdateCharacterSkin(std::span<const int32_t> appearance);
    /// Turns the hair yellow.
    void UpdateCharacterSkinColor();

private:
    Skeleton* FindSkeleton() const;
};

}  // namespace tyrsk
