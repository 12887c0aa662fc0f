#pragma once

#include <memory>

#include "engine/ui/PointerEvents.h"
#include "gameCore/ui/GameConfirmBox.h"

namespace engine {
class Label;
}

namespace tyrsk {

class IconImage;
struct GameBuffData;

/// Explains one buff and counts its time down. It closes at a click, or when the time has run out.
class BuffDetailView : public GameConfirmBox, public ClickHandler {
public:
    /// The buff has a template.
    void Show(std::shared_ptr<GameBuffData> buff);

    void OnPointerClick(const PointerEvent&) override { Close(); }

private:
    DECLARED(BuffDetailView);

    void OnUpdate() override { RefreshCountdown(); }
    void RefreshCountdown();

    Ref<Label> buffDesc;
    Ref<IconImage> buffIcon;
    std::shared_ptr<GameBuffData> data;
};

}  // namespace tyrsk
