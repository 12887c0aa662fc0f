#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Shows a plain text in AppGUI's item tooltip.
void ShowTooltip(std::string_view title, std::string_view text, Vec2 screenPoint);
void HideTooltip();

/// Shows a text in AppGUI's item tooltip while the pointer is over its node. The base class of the attribute rows.
class FloatInfo : public Component, public HoverHandler, public PressHandler {
public:
    /// Shows no tooltip when `info` is empty.
    void SetFloatInfo(std::string tittle, std::string info);

    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;

private:
    DECLARED(FloatInfo);

    std::string floatTittle;
    std::string floatInfo;
};

/// Shows a text in AppGUI's item tooltip while its node is pressed.
class PressShowTipTool : public Component, public PressHandler {
public:
    void SetTipContent(std::string title, std::string content);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

private:
    DECLARED(PressShowTipTool);

    std::string title;
    std::string content;
};

/// Events that ShowTooltip and HideTooltip raise. AppGUI's item tooltip handles them, because it belongs to a higher
/// layer.
struct TooltipWanted {
    std::string_view title;
    std::string_view text;
    Vec2 screenPoint;
};
struct TooltipDismissed {};

/// Raised by GameView::Close when a window begins to close. The item tooltips then hide too.
struct WindowClosed {};

}  // namespace tyrsk
