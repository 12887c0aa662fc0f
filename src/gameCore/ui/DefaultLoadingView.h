#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "gameCore/ui/LoadingView.h"

namespace engine {
class Image;
class Label;
class Slider;
class Sprite;
}  // namespace engine

namespace tyrsk {

/// The full loading screen: a picture, a progress bar, a percentage and a tip. Parts that the layout does not bind are
/// searched by name. Each part is optional.
class DefaultLoadingView : public LoadingView {
public:
    void SetProgress(int32_t value);
    /// Keeps the current picture until the new one has loaded.
    void SetBackGround(const std::string& name);
    void SetTip(const std::string& text);

private:
    DECLARED(DefaultLoadingView);
    void InitComponent() override;
    void UpdateUIShow() override;
    void LoadBackground(const std::string& name);

    Ref<Slider> progressBar;
    Ref<Label> progressText;
    Ref<Image> background;
    Ref<Label> showTipText;
    std::shared_ptr<const Sprite> defaultSprite;
    std::string currentBackground = kDefaultBackground;
    int32_t currentProgressValue = 0;
};

}  // namespace tyrsk
