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

/// Explains one buff and shows its remaining time. Closes when it is clicked, or when the time is over.
class BuffDetailView : public GameConfirmBox, public ClickHandler {
public:
    /// The buff must have a template.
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
