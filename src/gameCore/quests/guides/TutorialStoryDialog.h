#pragma once

#include <string>
#include <vector>

#include "gameCore/ui/GameView.h"

namespace engine {
class Button;
class Image;
}  // namespace engine

namespace tyrsk {

/// A story in pictures. Opens with their names, as a std::vector<std::string>. Each name is that of a scene in the
/// layout, or else of a sprite in "icons_atlas_activity".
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
