#include "gameCore/ui/tips/PointerTips.h"

#include "engine/scene/Declare.h"

namespace tyrsk {
namespace {

void ShowTooltip([[maybe_unused]] const std::string& title, [[maybe_unused]] const std::string& text,
                 [[maybe_unused]] Vec2 screenPoint) {
    // TODO(items): show the title and the text in AppGUI::Instance()->ItemPopupBox() at the point
}

void HideTooltip() {
    // TODO(items): hide AppGUI::Instance()->ItemPopupBox()
}

}  // namespace

COMPONENT(FloatInfo, Component) {
    FIELD_AS(floatTittle, _floatTittle);
    FIELD_AS(floatInfo, _floatInfo);
}

void FloatInfo::SetFloatInfo(std::string tittle, std::string info) {
    _floatTittle = std::move(tittle);
    _floatInfo = std::move(info);
}

void FloatInfo::OnPointerEnter(const PointerEvent& event) {
    if (!_floatInfo.empty()) ShowTooltip(_floatTittle, _floatInfo, event.position);
}

void FloatInfo::OnPointerExit(const PointerEvent&) {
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
