#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "gameBase/archives/SpriteAtlasMgr.h"
#include "gameCore/ui/GameView.h"

namespace tyrsk {

/// A story in pictures. Opens with their names in "icons_atlas_activity", as a std::vector<std::string>.
class TutorialStoryDialog : public GameView {
    DECLARED(TutorialStoryDialog);

    bool OnBeforeOpen(const Any& param) override {
        if (const auto* names = param.HasValue() ? ParamAs<std::vector<std::string>>(param) : nullptr)
            imgNames = *names;
        return true;
    }
    void OnOpend() override { ShowImg(0); }

    void ShowImg(int i) {
        index = i;
        img->SetSprite(
            imgNames.empty() ? nullptr : SpriteAtlasMgr::Instance().GetSprite("icons_atlas_activity", imgNames[index]));
        btnLast->SetInteractable(index > 0);
        btnNext->SetInteractable(index + 1 < std::ssize(imgNames));
    }

    void TurnPage(int pages) { ShowImg(index + pages); }

    Ref<Image> img;
    Ref<Button> btnLast, btnNext;
    std::vector<std::string> imgNames;
    int index = 0;
};

COMPONENT(TutorialStoryDialog, GameView) {
    FIELD(img, btnLast, btnNext);
    HANDLER(TurnPage);
}

}  // namespace tyrsk
