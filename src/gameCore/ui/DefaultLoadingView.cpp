#include "gameCore/ui/DefaultLoadingView.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "gameBase/CTools.h"
#include "gameBase/archives/ABManager.h"

namespace tyrsk {

COMPONENT(DefaultLoadingView, LoadingView) {
    OPTIONAL(progressBar, progressText, background, showTipText);
}

void DefaultLoadingView::InitComponent() {
    if (!progressBar) progressBar = CTools::TryGetChildComponent<Slider>(GetNode(), "progressBar");
    if (!progressText) progressText = CTools::TryGetChildComponent<Label>(GetNode(), "progressText");
    if (!background) background = CTools::TryGetChildComponent<Image>(GetNode(), "background");
    if (!showTipText) showTipText = CTools::TryGetChildComponent<Label>(GetNode(), "tip");
    if (background) defaultSprite = background->GetSprite();
}

void DefaultLoadingView::UpdateUIShow() {
    SetProgress(showProgressInfo.progressValue);
    SetBackGround(showProgressInfo.background);
    SetTip(showProgressInfo.tipsInfo);
}

void DefaultLoadingView::SetProgress(int32_t value) {
    value = std::clamp(value, 0, kComplete);
    if (value == currentProgressValue) return;
    currentProgressValue = value;
    if (progressText) progressText->SetText(Format("{0}%", value));
    if (progressBar) progressBar->SetValue(float(value) / kComplete);
}

void DefaultLoadingView::SetBackGround(const std::string& name) {
    if (!background || name == currentBackground) return;
    currentBackground = name;
    background->SetActive(!name.empty());
    if (name == kDefaultBackground) {
        background->SetSprite(defaultSprite);
    } else if (!name.empty()) {
        LoadBackground(name);
    }
}

void DefaultLoadingView::LoadBackground(const std::string& name) {
    ABManager::UIInstance().Load("ui/bg/" + name, name, ABLoadType::SpriteImage, this,
                                 [this, name](const AssetRequest* request) {
                                     const auto sprite = request ? request->As<Sprite>() : nullptr;
                                     if (sprite && name == currentBackground) background->SetSprite(sprite);
                                 });
}

void DefaultLoadingView::SetTip(const std::string& text) {
    if (showTipText) showTipText->SetText(text);
}

}  // namespace tyrsk
