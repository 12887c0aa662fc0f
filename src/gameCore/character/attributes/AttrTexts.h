#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameBase/Prelude.h"
#include "gameCore/data/ActorAttrType.h"

namespace config {
struct RoleTalent;
}

// Texts about a role's attributes.

namespace tyrsk {

struct BaseRoleSync;

std::string AttrName(ActorAttrType type);
/// If the value has several parts, "&" separates them.
std::string AttrValueText(const BaseRoleSync& role, ActorAttrType type);
/// The value at which the attribute's bar is full; 0 for an attribute without a bar.
int32_t AttrBarMaximum(const BaseRoleSync& role, ActorAttrType type);

/// Both texts are empty when there is no description.
struct AttrDescription {
    std::string title;
    std::string text;
};
/// When `type` is Talent, `index` selects one of the role's talents. Other types ignore it.
AttrDescription DescribeAttr(const BaseRoleSync& role, ActorAttrType type, int index);

struct HeldTalent {
    const config::RoleTalent* tmpl;
    int32_t nInherit;
};
/// The role's talents, without removed ones and without those that RoleTalent does not have.
std::vector<HeldTalent> TalentsOf(const BaseRoleSync& role);

namespace UpLevelExp {
/// The experience that completes the level, or 0 when RoleLevelUp does not have the level.
int64_t GetUpLevelExp(int32_t level);
}  // namespace UpLevelExp

}  // namespace tyrsk
