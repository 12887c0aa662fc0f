#include "gameCore/social/chat/ChatSimpleSettingView.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Toggle.h"
#include "gameCore/social/chat/ChatSimpleView.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

COMPONENT(ChatSimpleSettingView, GameConfirmBox) {
    FIELD(selectChannels);
    HANDLER(OnOkClicked, OnCancelClicked);
}

void ChatSimpleSettingView::Show(int32_t filterFlag) {
    for (int channel = 0; channel < Constants::ESCC_NUM; ++channel) {
        if (Toggle* toggle = ToggleOf(channel)) toggle->SetOn(filterFlag & ChatChannelBit(channel));
    }
    Open();
}

void ChatSimpleSettingView::OnOkClicked() {
    int32_t flag = 0;
    for (int channel = 0; channel < Constants::ESCC_NUM; ++channel) {
        const Toggle* toggle = ToggleOf(channel);
        if (!toggle || toggle->IsOn()) flag |= ChatChannelBit(channel);
    }
    GameUI::Instance()->mSimpleChatView->SetChannelFilterFlag(flag);
    Close();
}

Toggle* ChatSimpleSettingView::ToggleOf(int channel) const {
    return channel < std::ssize(selectChannels) ? selectChannels[channel].Get() : nullptr;
}

}  // namespace tyrsk
