#pragma once

#include <cstdint>
#include <string>

#include "gameBase/Prelude.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {

/// 0 for an attribute that the record does not hold.
inline int32_t AttValue(const BaseRoleSync& role, int32_t index) {
    return index >= 0 && static_cast<size_t>(index) < role.nAtt.size() ? role.nAtt[index] : 0;
}

inline int32_t AttValue(const BaseRoleSync& role, ActorAttrType type) {
    return AttValue(role, static_cast<int32_t>(type));
}

/// A pet rather than a person; false for a kind that HeroQualification lacks.
bool IsBeast(const BaseRoleSync& role);

/// Its own, or else that of its kind.
std::string RoleNameOf(const BaseRoleSync& role);

/// How large a figure in a window is: 1 but for a child, whom the server makes smaller.
float FigureScale(const BaseRoleSync& role);

/// Whether the role has gathered all the cultivation of its level; false for a level that RoleLevelUp lacks.
bool IsCultivationFull(const BaseRoleSync& role);

/// A removed talent leaves an empty entry in BaseRoleSync::sTalent.
inline bool IsEmpty(const dulm::TalentSync& talent) {
    return talent.id == 0;
}

/// A profession's id is its category, 1 to 7, times this, plus the grade reached.
inline constexpr int32_t kProfessionIdsPerCategory = 1000;

/// The order of the head parts in BaseRoleSync::nAppearance.
namespace HeadPartAssembly {
inline constexpr int32_t HairBack = 0;
inline constexpr int32_t Cloth = 1;
inline constexpr int32_t Face = 2;
inline constexpr int32_t Mouth = 3;
inline constexpr int32_t Nose = 4;
inline constexpr int32_t Eyes = 5;
inline constexpr int32_t Eyebrow = 6;
inline constexpr int32_t Feature = 7;
inline constexpr int32_t HairFront = 8;

inline constexpr int32_t HeadPartsCount = 9;
inline constexpr int32_t AssemblyLimitCount = 5;
inline constexpr int32_t HairOffset = 900;
}  // namespace HeadPartAssembly

}  // namespace tyrsk
