#pragma once

#include "gameCore/home/production/ProductionWidgets.h"

namespace engine {
class SkeletonGraphic;
}

namespace tyrsk {

/// One plot of the fields' page, with what grows on it.
class HDZFarmlandItem : public Component {
public:
    /// Null is a place for a plot that is yet to be built.
    void UpdateBuildData(BuildPtr data);
    const BuildPtr& Build() const { return buildData; }

private:
    DECLARED(HDZFarmlandItem);

    void OnUpdate() override;
    /// Null while nothing grows.
    const config::Forging* Crop() const;
    void LoadPlant(int32_t resId);

    Ref<SkeletonGraphic> farmlandAni, plantAni;
    Ref<Node> plantRoot, objRate;
    Ref<Image> sliderProgressGrade;
    Ref<Label> textRate;

    BuildPtr buildData;
    /// Of the plant that is shown or on its way; 0 for none.
    int32_t plantId = 0;
    std::optional<int> oldPhaseId;
};

}  // namespace tyrsk
