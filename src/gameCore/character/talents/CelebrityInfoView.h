#pragma once

#include "gameCore/ui/GameView.h"

namespace config {
struct HeroQualification;
}

namespace engine {
class Label;
}

namespace tyrsk {

class CustomGridView;
class IconImage;

/// Presents a kind of family member. A command or a link gives the id of the kind: "CelebrityInfoView:1".
class CelebrityInfoView : public GameView {
public:
    static void Show(const config::HeroQualification& kind);

private:
    DECLARED(CelebrityInfoView);

    bool OnBeforeOpen(const Any& param) override;

    Ref<Label> textName;
    Ref<Label> textDesc;
    Ref<Label> textRoot;
    Ref<IconImage> imgPortrait;
    Ref<CustomGridView> talentView;
};

}  // namespace tyrsk
