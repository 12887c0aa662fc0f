#pragma once

#include <cstdint>

#include "engine/scene/Curve.h"
#include "gameCore/ui/LoadingView.h"

namespace engine {
class Image;
}

namespace tyrsk {

/// A plain cover that fades in as its task starts and out as it ends.
class FadeLoadingView : public LoadingView {
public:
    void SetProgress(int32_t value);
    /// The opacity is ignored.
    void SetFadeColor(const Color& color) { mFadeColor = color; }

private:
    DECLARED(FadeLoadingView);
    void InitComponent() override;
    void UpdateUIShow() override { SetProgress(showProgressInfo.progressValue); }
    void OnEnable() override;

    Color mFadeColor = Color::kBlack;
    Ref<Image> image;
    /// From the share of the progress to the opacity.
    Curve curve{{{0, 0}, {0.05f, 1}, {0.95f, 1}, {1, 0}}};
};

}  // namespace tyrsk
