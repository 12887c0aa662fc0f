#pragma once

#include <cstdint>
#include <vector>

#include "gameCore/ui/GameConfirmBox.h"

namespace engine {
class Toggle;
}

namespace tyrsk {

/// Lets the player choose the channels of the chat strip.
class ChatSimpleSettingView : public GameConfirmBox {
public:
    void Show(int32_t filterFlag);

private:
    DECLARED(ChatSimpleSettingView);

    void OnOkClicked();
    void OnCancelClicked() { Close(); }
    /// Null for a channel that cannot be turned off.
    Toggle* ToggleOf(int channel) const;

    /// By channel.
    std::vector<Ref<Toggle>> selectChannels;
};

}  // namespace tyrsk
