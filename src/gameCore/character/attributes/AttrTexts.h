#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameBase/Prelude.h"
#include "gameCore/data/ActorAttrType.h"

namespace config {
struct RoleTalent;
}

// How a role's attributes are put into words.

namespace tyrsk {

struct BaseRoleSync;

std::string AttrName(ActorAttrType type);
/// A value of several parts has "&" between them.
std::string AttrValueText(const BaseRoleSync& role, ActorAttrType type);
/// The value at which the attribute's bar is full; 0 for an attribute without a bar.
int32_t AttrBarMaximum(const BaseRoleSync& role, ActorAttrType type);

/// Both are empty when there is nothing to say.
struct AttrDescription {
    std::string title;
    std::string text;
};
/// `index` chooses among the talents.
AttrDescription DescribeAttr(const BaseRoleSync& role, ActorAttrType type, int index);

struct HeldTalent {
    const config::RoleTalent* tmpl;
    int32_t nInherit;
};
/// Without those that have been removed or that the table lacks.
std::vector<HeldTalent> TalentsOf(const BaseRoleSync& role);

namespace UpLevelExp {
/// The cultivation that completes the level; 0 for a level that the table lacks.
int64_t GetUpLevelExp(int32_t level);
}  // namespace UpLevelExp

}  // namespace tyrsk
