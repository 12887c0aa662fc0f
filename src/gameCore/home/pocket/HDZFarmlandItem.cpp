/*
 * Draws one plot: the soil for its grade, the plant, and a progress bar. UpdateBuildData takes the
 * new building and requests the plant, which arrives later in a callback, while OnUpdate moves the
 * bar and the growth phase. The callback checks plantId to see whether its plant is still wanted,
 * and resets oldPhaseId so that the next update starts the new plant's animation.
 */
#include "gameCore/home/pocket/HDZFarmlandItem.h"

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/anim/SkeletonGraphic.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameBase/archives/ABObjectPool.h"
#include "gameConfigs/tables/Forging.h"

namespace tyrsk {
namespace {

constexpr const char* plantAnis[] = {"seed", "sprout", "grow", "fruit", "ripe"};

}  // namespace

COMPONENT(HDZFarmlandItem, Component) {
    FIELD(farmlandAni, plantRoot, objRate, sliderProgressGrade, textRate);
}

void HDZFarmlandItem::UpdateBuildData(BuildPtr data) {
    buildData = std::move(data);
    const std::string look = buildData ? Format("lv{0}", buildData->typeId % BuildUtil::kIdsPerKind) : "act_lock";
    if (!farmlandAni->GetSkeleton().SetAnimation(look, true))
        farmlandAni->GetSkeleton().SetAnimation("act_stand", true);
    LoadPlant(Crop() ? Crop()->resId : 0);
    OnUpdate();
}

const config::Forging* HDZFarmlandItem::Crop() const {
    return buildData && buildData->endTime != 0 ? config::Forging::Find(buildData->produceId) : nullptr;
}

void HDZFarmlandItem::LoadPlant(int32_t resId) {
    // Nothing is reloaded while the plant stays the same, so frequent updates do not disturb it.
    if (std::exchange(plantId, resId) == resId) return;
    plantRoot->DestroyChildren();
    if (resId == 0) return;
    ABObjectPool::Instance().Load(Format("uiplant/{0}", resId), this, [this, resId](Node* plant, const std::string&) {
        // If the plot changed from plant 5 to plant 8 meanwhile, the late plant 5 is declined.
        if (!plant || resId != plantId) return ABObjectPool::Decline(plant);
        // After a change from 5 to 8 and back, two loads of 5 can both pass the check, and the
        // second plant replaces the first.
        plantRoot->DestroyChildren();
        plant->SetParent(plantRoot.Get());
        plant->SetLocalScale(1);
        plant->SetLocalPosition({});
        plantAni = plant->FindInChildren<SkeletonGraphic>();
        oldPhaseId.reset();
        return true;
    });
}

void HDZFarmlandItem::OnUpdate() {
    const config::Forging* crop = Crop();
    objRate->SetActive(crop != nullptr);
    if (!crop) return;
    WorkProgress progress = WorkProgress::Of(*buildData, *crop);
    if (buildData->startTime == 0) progress.share = 0;
    sliderProgressGrade->SetFillAmount(progress.share);
    textRate->SetText(progress.Percent());

    const int phaseCount = std::clamp<int>(std::ssize(crop->plantGrowth), 1, std::ssize(plantAnis));
    // With 4 phases, a share of 0.5 gives phase 2, "grow". A full share gives 4, which is limited
    // to 3, "fruit".
    const int phaseId = std::min(ToInt(progress.share * static_cast<float>(phaseCount)), phaseCount - 1);
    if (plantAni && std::exchange(oldPhaseId, phaseId) != phaseId)
        plantAni->GetSkeleton().SetAnimation(plantAnis[phaseId], true);
}

}  // namespace tyrsk
