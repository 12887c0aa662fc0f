#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// The appearance of a role's body.
struct tagAvatarAtt {
    uint8_t bySex{};  // 1 man, 0 woman
};

/// The item that an avatar shows in one of its slots.
struct tagEquipDisplay {
    static constexpr uint8_t EAE_Upper = 0;
    static constexpr uint8_t EAE_Back = 1;
    static constexpr uint8_t EAE_RWeapon = 2;
    static constexpr uint8_t EAE_Hair = 3;
    static constexpr uint8_t EAE_Helmet = 4;
    static constexpr uint8_t EAE_Shield = 5;

    int32_t dw_data_id{};    // ItemTmpl id, 0 for none
    uint8_t byDisplayPos{};  // the slot of the avatar
};

/// The visible equipment of a role. If two entries have the same slot, the later one is shown.
struct tagAvatarEquipBase {
    std::array<tagEquipDisplay, 10> AvatarEquip{};
    int32_t dwSuitEffectID{};
};

/// The artifacts that a role shows.
struct tagAvatarGodArtifact {
    std::array<int32_t, 3> dwShowAvatarId{};
};

/// All visible equipment of a role.
struct tagAvatarEquip {
    tagAvatarEquipBase sAvatarEquipBase{};
    tagAvatarGodArtifact sAvatarGodArtifact{};
};

/// The fashion items that a role wears.
struct tagAvatarFashion {
    int32_t dwFashionEquipId0{};
    int32_t dwFashionEquipId2{};
};

/// What a role shows or hides.
struct tagDisplaySet {
    uint8_t bWingDisplay{};
};

}  // namespace tyrsk
