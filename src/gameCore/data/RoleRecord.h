#pragma once

#include <cstdint>
#include <string>

#include "gameBase/Prelude.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {

/// Returns the attribute's value, or 0 when the record does not have the attribute.
inline int32_t AttValue(const BaseRoleSync& role, int32_t index) {
    return index >= 0 && static_cast<size_t>(index) < role.nAtt.size() ? role.nAtt[index] : 0;
}

inline int32_t AttValue(const BaseRoleSync& role, ActorAttrType type) {
    return AttValue(role, static_cast<int32_t>(type));
}

/// Whether the role is a pet, not a person. False when HeroQualification does not have its kind.
bool IsBeast(const BaseRoleSync& role);

/// The role's own name, or its kind's name when it has none.
std::string RoleNameOf(const BaseRoleSync& role);

/// The scale of the role's figure in a window: 1, or less for a child.
float FigureScale(const BaseRoleSync& role);

/// Whether the role has all the experience of its level. False when RoleLevelUp does not have the level.
bool IsCultivationFull(const BaseRoleSync& role);

/// A removed talent leaves an empty entry in BaseRoleSync::sTalent.
inline bool IsEmpty(const dulm::TalentSync& talent) {
    return talent.id == 0;
}

/// A profession's id is its category (1 to 7) times 1000, plus its grade.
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
