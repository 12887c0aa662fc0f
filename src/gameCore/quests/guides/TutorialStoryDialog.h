#pragma once

#include <string>
#include <vector>

#include "gameCore/ui/GameView.h"

namespace engine {
class Button;
class Image;
}  // namespace engine

namespace tyrsk {

/// A story in pictures. Opens with their names in "icons_atlas_activity", as a std::vector<std::string>.
class TutorialStoryDialog : public GameView {
    DECLARED(TutorialStoryDialog);

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override { ShowImg(0); }

    void ShowImg(int i);
    void TurnPage(int pages) { ShowImg(index + pages); }

    Ref<Image> img;
    Ref<Button> btnLast, btnNext;
    std::vector<std::string> imgNames;
    int index = 0;
};

}  // namespace tyrsk
