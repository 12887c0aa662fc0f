#pragma once

#include "gameCore/home/production/ProductionWidgets.h"

namespace engine {
class SkeletonGraphic;
}

namespace tyrsk {

/// One plot on the fields' page, with the plant that grows on it.
class HDZFarmlandItem : public Component {
public:
    /// With null, shows a free place for a new plot.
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
    /// The resource of the plant that is shown or loading; 0 for none.
    int32_t plantId = 0;
    std::optional<int> oldPhaseId;
};

}  // namespace tyrsk
