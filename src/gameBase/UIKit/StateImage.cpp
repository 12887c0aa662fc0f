#include "gameBase/UIKit/StateImage.h"

#include <utility>

#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace tyrsk {

STRUCT(StateImage::StateConfig) {
    FIELD(vaule, sprite);
}

STRUCT(StateImage::StateMark) {
    FIELD(vaule, node);
}

COMPONENT(StateImage, Component) {
    FIELD(configs, marks);
    // Declared as fields, so that a clone keeps its state.
    FIELD(mDefaultSprite, hadInitedComponent, curState);
    HANDLER(SetState);
}

void StateImage::InitComponent() {
    if (std::exchange(hadInitedComponent, true)) return;
    if (const Image* image = GetNode()->Get<Image>()) mDefaultSprite = image->GetSprite();
}

void StateImage::SetState(int st) {
    InitComponent();
    if (std::exchange(curState, st) == st) return;
    if (Image* image = GetNode()->Get<Image>()) image->SetSprite(SpriteOf(st));
    // First hide, then show, because one node may belong to several states.
    for (const bool shown : {false, true}) {
        for (const StateMark& mark : marks) {
            if (mark.node && (mark.vaule == st) == shown) mark.node->SetActive(shown);
        }
    }
    if (Button* button = GetNode()->FindInParents<Button>()) button->OnLookChanged();
}

SpritePtr StateImage::SpriteOf(int st) const {
    for (auto config = configs.rbegin(); config != configs.rend(); ++config) {
        if (config->vaule == st) return config->sprite;
    }
    return st == -1 ? mDefaultSprite : nullptr;
}

}  // namespace tyrsk
