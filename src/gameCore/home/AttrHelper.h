#pragma once

#include <algorithm>

#include "gameCore/data/ActorAttrType.h"
#include "gameCore/data/BuildUtil.h"

namespace tyrsk {

/// Maps a building's kind to the role attribute that matters for its work, and to the index of its craft in
/// BaseRoleSync::profession. Both are -1 for none.
class AttrHelper {
public:
    AttrHelper() = delete;

    static int32_t BuildTypeToAttrType(int32_t type) {
        const Craft* craft = std::ranges::find(kCrafts, BuildUtil::GetBuildType(type), &Craft::kind);
        return craft != std::end(kCrafts) ? static_cast<int32_t>(craft->attribute) : -1;
    }

    /// Returns -1 for farmland, although RoleAttrToRoleProfessionIndex has an index for its attribute, Plant.
    static int32_t BuildTypeToRoleProfessionIndex(int32_t type) {
        if (BuildUtil::GetBuildType(type) == BuildTypeEnum::Farmland) return -1;
        return RoleAttrToRoleProfessionIndex(BuildTypeToAttrType(type));
    }

    static int32_t RoleAttrToRoleProfessionIndex(int32_t attrType) {
        const Craft* craft = std::ranges::find(kCrafts, static_cast<ActorAttrType>(attrType), &Craft::attribute);
        return craft != std::end(kCrafts) ? craft->profession : -1;
    }

private:
    struct Craft {
        BuildTypeEnum kind;
        ActorAttrType attribute;
        int32_t profession;
    };

    static constexpr Craft kCrafts[] = {
        {BuildTypeEnum::Farmland, ActorAttrType::Plant, 4},
        {BuildTypeEnum::LianDan, ActorAttrType::Medicine, 1},
        {BuildTypeEnum::LianQi, ActorAttrType::Forging, 0},
        {BuildTypeEnum::FuLu, ActorAttrType::Symbol, 2},
        {BuildTypeEnum::ZhenFa, ActorAttrType::Zhenfa, 3},
        {BuildTypeEnum::KuangChan, ActorAttrType::Mining, -1},
        {BuildTypeEnum::LingHu, ActorAttrType::Cultivate, 5},
        {BuildTypeEnum::LingShouYuan, ActorAttrType::Cultivate, 5},
    };
};

}  // namespace tyrsk
