#pragma once

#include <string>
#include <vector>

#include "gameCore/ui/GameView.h"

namespace engine {
class Button;
class Image;
}  // namespace engine

namespace tyrsk {

/// A story in pictures. Its parameter is a std::vector<std::string> with the names of the pictures. Each picture is a
/// scene in the layout or, if there is none with this name, a sprite in "icons_atlas_activity".
class TutorialStoryDialog : public GameView {
    DECLARED(TutorialStoryDialog);

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override { ShowImg(0); }

    void ShowImg(int i);
    void TurnPage(int pages) { ShowImg(index + pages); }

    Ref<Image> img;
    Ref<Node> scenes;
    Ref<Button> btnLast, btnNext;
    std::vector<std::string> imgNames;
    int index = 0;
};

}  // namespace tyrsk
