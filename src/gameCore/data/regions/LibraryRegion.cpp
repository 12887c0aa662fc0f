/*
 * Collects activated skills in a set keyed by short id, so incoming full ids pass through ShortId
 * first, and tells the listeners after the set has changed.
 */
#include "gameCore/data/regions/LibraryRegion.h"

#include "gameConfigs/tables/SkillShow.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/SkillIds.h"
#include "gameProtocal/tyrsk/skill/Skill.h"

namespace tyrsk {

void LibraryRegion::InitLibrary(const skill::S2C_InitSkillStore& data) {
    for (const int32_t fullId : data.dwSkillId) libraryCache.insert(ShortId(fullId));
    libraryListeners.NotifyInOrder(&LibraryListener::InitHandler);
}

void LibraryRegion::LibraryUpdate(const skill::S2C_ActivateSkillStore& data) {
    const int32_t baseId = ShortId(data.dwSkillId);
    // A repeated activation shows no tip, but the listeners are still notified.
    if (libraryCache.insert(baseId).second) {
        if (const auto* show = config::SkillShow::Find(baseId)) Raise(TipNotice{show->skillName + "已激活"});
    }
    libraryListeners.NotifyInOrder(&LibraryListener::UpdateHandler, baseId);
}

}  // namespace tyrsk
