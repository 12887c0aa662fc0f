#include "gameCore/ui/tips/GameFloatingTips.h"

#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(GameFloatingTips, TipStream) {}

COMPONENT(GameFloatingTip, StreamedTip) {
    FIELD(showDuration);
}

void GameFloatingTip::Start(const ShowData& data) {
    StreamedTip::Start(data);
    // TODO(ui): icon
    showTime = 0;
}

bool GameFloatingTip::Step(float dt) {
    FloatTo(showDuration > 0 ? showTime / showDuration : 0);
    if (showTime >= showDuration) return false;
    showTime += dt;
    return true;
}

}  // namespace tyrsk
