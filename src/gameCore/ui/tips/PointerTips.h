#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// AppGUI's item tooltip, with a plain text.
void ShowTooltip(std::string_view title, std::string_view text, Vec2 screenPoint);
void HideTooltip();

/// Explains its node in AppGUI's item tooltip while the pointer is over it. The base of the attribute rows.
class FloatInfo : public Component, public HoverHandler, public PressHandler {
public:
    /// With an empty `info` nothing is shown.
    void SetFloatInfo(std::string tittle, std::string info);

    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;

private:
    DECLARED(FloatInfo);

    std::string floatTittle;
    std::string floatInfo;
};

/// Explains its node in AppGUI's item tooltip while it is held down.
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

/// What ShowTooltip and HideTooltip raise for AppGUI's item tooltip, which stands on a higher floor.
struct TooltipWanted {
    std::string_view title;
    std::string_view text;
    Vec2 screenPoint;
};
struct TooltipDismissed {};

/// A window has begun to close, and takes along the item tooltips that were shown over it.
struct WindowClosed {};

}  // namespace tyrsk
