/*
 * Pages through named pictures, each shown by a scene node or by a sprite. OnBeforeOpen copies the
 * names, and ShowImg then draws the first page and every page that TurnPage asks for.
 */
#include "gameCore/quests/guides/TutorialStoryDialog.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "gameBase/archives/SpriteAtlasMgr.h"

namespace tyrsk {

COMPONENT(TutorialStoryDialog, GameView) {
    FIELD(img, scenes, btnLast, btnNext);
    HANDLER(TurnPage);
}

bool TutorialStoryDialog::OnBeforeOpen(const Any& param) {
    if (const auto* names = param.HasValue() ? ParamAs<std::vector<std::string>>(param) : nullptr) imgNames = *names;
    return true;
}

void TutorialStoryDialog::ShowImg(int i) {
    index = i;
    const std::string name = imgNames.empty() ? "" : imgNames[index];
    for (Node* scene : scenes->Children()) scene->SetActive(scene->Name() == name);
    const bool isPicture = !name.empty() && !scenes->Find(name);
    img->SetSprite(isPicture ? SpriteAtlasMgr::Instance().GetSprite("icons_atlas_activity", name) : nullptr);
    // The buttons keep the index in range, as ShowImg does not check it. With 3 pictures, index 2
    // disables btnNext, because 3 < 3 is false. An empty list disables both.
    btnLast->SetInteractable(index > 0);
    btnNext->SetInteractable(index + 1 < std::ssize(imgNames));
}

}  // namespace tyrsk
