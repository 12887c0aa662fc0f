/*
 * Writes the current frame rate to a label at every update, from the duration of a single frame
 * without averaging.
 */
#include "gameBase/UIKit/FPSInfo.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"

namespace tyrsk {

COMPONENT(FPSInfo, Component) {
    FIELD(fpsLabel);
}

void FPSInfo::OnUpdate() {
    constexpr int kMostShown = 999;
    // A frame of 0.02 seconds shows "FPS:050".
    fpsLabel->SetText(Format("FPS:{0:D3}", std::clamp(RoundToInt(1.0 / Time::RealDelta()), 0, kMostShown)));
}

}  // namespace tyrsk
