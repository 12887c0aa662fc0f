/*
 * Connects pointer events on a node to the shared item tooltip. The components store their texts
 * and call ShowTooltip and HideTooltip, which only raise events, so nothing here depends on the
 * tooltip's window.
 */
#include "gameCore/ui/tips/PointerTips.h"

#include "Zevrin.CoreModule/Events.h"
#include "engine/scene/Declare.h"

namespace tyrsk {

void ShowTooltip(std::string_view title, std::string_view text, Vec2 screenPoint) {
    // The event holds views of the caller's strings, so a handler that keeps the text for longer
    // must copy it.
    Raise(TooltipWanted{title, text, screenPoint});
}

void HideTooltip() {
    Raise(TooltipDismissed{});
}

COMPONENT(FloatInfo, Component) {
    FIELD(floatTittle, floatInfo);
}

void FloatInfo::SetFloatInfo(std::string tittle, std::string info) {
    floatTittle = std::move(tittle);
    floatInfo = std::move(info);
}

void FloatInfo::OnPointerEnter(const PointerEvent& event) {
    if (!floatInfo.empty()) ShowTooltip(floatTittle, floatInfo, event.position);
}

void FloatInfo::OnPointerExit(const PointerEvent&) {
    // Does not check floatInfo, which may have been emptied since the tooltip was shown.
    HideTooltip();
}

COMPONENT(PressShowTipTool, Component) {
    FIELD(title, content);
}

void PressShowTipTool::SetTipContent(std::string title, std::string content) {
    this->title = std::move(title);
    this->content = std::move(content);
}

void PressShowTipTool::OnPointerDown(const PointerEvent& event) {
    ShowTooltip(title, content, event.position);
}

void PressShowTipTool::OnPointerUp(const PointerEvent&) {
    HideTooltip();
}

}  // namespace tyrsk
