#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// The bodily look of a role.
struct tagAvatarAtt {
    uint8_t bySex{};  // 1 man, 0 woman
};

/// The item shown in one part slot of an avatar.
struct tagEquipDisplay {
    static constexpr uint8_t EAE_Upper = 0;
    static constexpr uint8_t EAE_Back = 1;
    static constexpr uint8_t EAE_RWeapon = 2;
    static constexpr uint8_t EAE_Hair = 3;
    static constexpr uint8_t EAE_Helmet = 4;
    static constexpr uint8_t EAE_Shield = 5;

    int32_t dw_data_id{};    // ItemTmpl id, 0 for none
    uint8_t byDisplayPos{};  // the avatar's part slot
};

/// The shown parts of a role; of two entries for one slot the later holds.
struct tagAvatarEquipBase {
    std::array<tagEquipDisplay, 10> AvatarEquip{};
    int32_t dwSuitEffectID{};
};

/// The artifacts that a role shows.
struct tagAvatarGodArtifact {
    std::array<int32_t, 3> dwShowAvatarId{};
};

/// All the equipment that a role shows.
struct tagAvatarEquip {
    tagAvatarEquipBase sAvatarEquipBase{};
    tagAvatarGodArtifact sAvatarGodArtifact{};
};

/// The fashion items that a role wears.
struct tagAvatarFashion {
    int32_t dwFashionEquipId0{};
    int32_t dwFashionEquipId2{};
};

/// A role's display switches.
struct tagDisplaySet {
    uint8_t bWingDisplay{};
};

}  // namespace tyrsk
