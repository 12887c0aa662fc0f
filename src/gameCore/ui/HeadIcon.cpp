#include "gameCore/ui/HeadIcon.h"

#include <algorithm>

#include "engine/scene/Declare.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/data/RoleRecord.h"
#include "gameProtocal/tyrsk/RoleList.h"

namespace tyrsk {

COMPONENT(HeadIcon, Component) {
    FIELD(partIcons);
}

bool IsCreatureForm(int32_t typeId) {
    const auto* kind = config::HeroQualification::Find(typeId);
    return kind && (kind->heroType != Constants::RoleHeroType || kind->quality == Constants::CelebrityQuality);
}

const config::MonsterTmpl* CreatureFormOf(int32_t typeId) {
    if (!IsCreatureForm(typeId)) return nullptr;
    return config::MonsterTmpl::Find(config::HeroQualification::Find(typeId)->indexMonsterId);
}

void HeadIcon::Show(std::span<const int32_t> allIconId) {
    for (size_t i = 0; i < std::min(partIcons.size(), allIconId.size()); ++i) {
        if (partIcons[i]) partIcons[i]->SetIconId(allIconId[i]);
    }
}

void HeadIcon::Show(std::span<const int16_t> allIconId) {
    const auto parts = allIconId.first(std::min<size_t>(allIconId.size(), HeadPartAssembly::HeadPartsCount));
    Show(std::vector<int32_t>(parts.begin(), parts.end()));
}

void HeadIcon::Show(int32_t id) {
    std::vector<int32_t> ids{id};
    ids.resize(partIcons.size());
    Show(ids);
}

void HeadIcon::Show(const CreateForceRoleData& roleData) {
    Show(roleData.nAppearance);
}

void HeadIcon::ShowRole(int32_t typeId, std::span<const int16_t> appearance) {
    if (!IsCreatureForm(typeId)) return Show(appearance);
    const config::MonsterTmpl* monster = CreatureFormOf(typeId);
    Show(monster ? monster->icon : 0);
}

void HeadIcon::ShowRole(const BaseRoleSync* role) {
    if (!role) return Show(0);
    ShowRole(role->dwTypeId, role->nAppearance);
}

}  // namespace tyrsk
