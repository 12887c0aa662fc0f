#include "gameCore/quests/guides/TutorialStoryDialog.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "gameBase/archives/SpriteAtlasMgr.h"

namespace tyrsk {

COMPONENT(TutorialStoryDialog, GameView) {
    FIELD(img, btnLast, btnNext);
    HANDLER(TurnPage);
}

bool TutorialStoryDialog::OnBeforeOpen(const Any& param) {
    if (const auto* names = param.HasValue() ? ParamAs<std::vector<std::string>>(param) : nullptr) imgNames = *names;
    return true;
}

void TutorialStoryDialog::ShowImg(int i) {
    index = i;
    img->SetSprite(imgNames.empty() ? nullptr
                                    : SpriteAtlasMgr::Instance().GetSprite("icons_atlas_activity", imgNames[index]));
    btnLast->SetInteractable(index > 0);
    btnNext->SetInteractable(index + 1 < std::ssize(imgNames));
}

}  // namespace tyrsk
