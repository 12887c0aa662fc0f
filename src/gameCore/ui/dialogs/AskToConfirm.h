#pragma once

#include <string>
#include <utility>

#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/dialogs/MessageBox.h"

namespace tyrsk {

/// Shows a MessageBox with OK and Cancel, and calls `onOk` only for OK. `owner` may be null if `onOk` captures no
/// object. `id` is a tag for MessageBox::Close.
template <class OnOk>
void AskToConfirm(std::string question, const Tracked* owner, OnOk onOk, int id = 0) {
    // OnAnswer derives from OnOk instead of storing it. So OnAnswer is empty when OnOk captures nothing, and the dialog
    // can recognise a repeated question.
    struct OnAnswer : OnOk {
        void operator()(uint8_t result, const Any&) const {
            if (result == kDialogOk) OnOk::operator()();
        }
    };
    MessageBox::Show(std::move(question), StringConfig::GetValue("OK"), StringConfig::GetValue("Cancel"),
                     {owner, OnAnswer{std::move(onOk)}}, {}, id);
}

}  // namespace tyrsk
