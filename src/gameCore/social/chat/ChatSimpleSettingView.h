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
    /// Returns null for a channel that cannot be turned off.
    Toggle* ToggleOf(int channel) const;

    /// Indexed by channel.
    std::vector<Ref<Toggle>> selectChannels;
};

}  // namespace tyrsk
