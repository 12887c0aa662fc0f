#include "sandbox/character/Professions.h"

#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/LifeProfessionInfo.h"
#include "gameProtocal/tyrsk/dulm/Talents.h"
#include "sandbox/Rules.h"

namespace sandbox {

void GainProfessionExp(Role& role, int32_t category, int32_t amount) {
    dulm::ProfessionData& profession = role.record.profession.at(category - 1);
    profession.nExp += amount;
    for (const config::LifeProfessionInfo* grade; (grade = config::LifeProfessionInfo::Find(profession.nId));) {
        if (grade->lifeExe == 0 || profession.nExp < grade->lifeExe) break;
        profession = {profession.nId + 1, profession.nExp - grade->lifeExe};
    }
    if (profession.nId != 0) role.Send(dulm::S2C_UpdateProfessionData{role.Id(), profession});
}

ON(RoleCreated) {
    constexpr int32_t kIdsPerCategory = 1000;
    const auto* kind = config::HeroQualification::Find(event.role.record.dwTypeId);
    if (kind && kind->heroType != 0) return;
    for (int32_t category = 1; auto& profession : event.role.record.profession) {
        profession.nId = category++ * kIdsPerCategory + 1;
    }
}

}  // namespace sandbox
