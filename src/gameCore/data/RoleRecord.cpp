#include "gameCore/data/RoleRecord.h"

#include "engine/text/RichText.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/RoleLevelUp.h"

namespace tyrsk {

bool IsBeast(const BaseRoleSync& role) {
    const auto* kind = config::HeroQualification::Find(role.dwTypeId);
    return kind && kind->heroType != Constants::RoleHeroType;
}

std::string RoleNameOf(const BaseRoleSync& role) {
    const std::string own = AsWritten(role.szName.Text());
    const auto* kind = own.empty() ? config::MonsterTmpl::Find(role.dwTypeId) : nullptr;
    return kind ? kind->name : own;
}

float FigureScale(const BaseRoleSync& role) {
    constexpr float kFullSize = 10000;
    const auto size = float(AttValue(role, ActorAttrType::Shape));
    return size > 0 && size < kFullSize ? size / kFullSize : 1;
}

bool IsCultivationFull(const BaseRoleSync& role) {
    const auto* level = config::RoleLevelUp::Find(role.nLevel);
    return level && role.nCurLevelExp >= level->exp;
}

}  // namespace tyrsk
