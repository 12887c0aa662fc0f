#include "app/hotfix/HotFixView.h"

#include <algorithm>

#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(HotFixView, GameView) {
    HOT_FIX_HOST_MEMBERS(GameView);
    FIELD(filterEventTypes);
}

bool HotFixView::OnBeforeOpen(const Any& param) {
    return GetHotFixScriptObject()->scriptAttachObject.CallForFlag(true, "OnBeforeOpen", param.TryAs<std::string>());
}

bool HotFixView::OnViewEvent(const std::string& eventType, const Any& param) {
    if (std::ranges::find(filterEventTypes, eventType) == filterEventTypes.end()) return false;
    return GetHotFixScriptObject()->scriptAttachObject.CallForFlag(false, "OnViewEvent", eventType, param);
}

}  // namespace tyrsk
