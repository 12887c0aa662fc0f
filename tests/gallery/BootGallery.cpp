#include "engine/assets/Resources.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/system/Platform.h"
#include "gallery/Gallery.h"

APP_GALLERY(Updater) {
    engine::Platform::Instance().hasNetwork = false;
    engine::Resources::Load<engine::LayoutTemplate>("scenes/updater")->InstantiateDormant()->WakeChildrenAsRoots();
    Step();
    Picture("prompt");
    Click("确定");
}
