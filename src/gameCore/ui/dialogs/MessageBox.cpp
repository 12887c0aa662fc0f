#include "gameCore/ui/dialogs/MessageBox.h"

#include <algorithm>

#include "Zevrin.CoreModule/Guarded.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/AppGUI.h"

namespace tyrsk {

void MessageBox::Show(std::string content, ButtonLabel okStr, ButtonLabel cancelStr, ResultCallback resultCallback,
                      Any param, int id) {
    AppGUI::Instance()->MessageBoxView()->Show(
        {std::move(content), std::move(okStr), std::move(cancelStr), std::move(resultCallback), std::move(param), id});
}

void MessageBox::Show(std::string content) {
    const std::string ok = StringConfig::GetValue("OK");
    Show(std::move(content), ok.empty() ? "确定" : ok, std::nullopt);
}

void MessageBox::ShowOffer(std::string content, ResultCallback resultCallback) {
    AppGUI::Instance()->MessageBoxView()->Show({.content = std::move(content),
                                                .okStr = StringConfig::GetValue("OK"),
                                                .cancelStr = StringConfig::GetValue("Cancel"),
                                                .resultCallback = std::move(resultCallback),
                                                .isOffer = true});
}

bool MessageBox::Close(int id) {
    const Ref<AppGUI> root = AppGUI::Instance();
    return root && root->MessageBoxView()->Close(id);
}

void MessageBox::CloseAll() {
    if (const Ref<AppGUI> root = AppGUI::Instance()) root->MessageBoxView()->ClearAll();
}

COMPONENT(MessageBoxView, TwoButtonDialog) {
    FIELD(contentText);
}

void MessageBoxView::Show(MessageBoxData request) {
    if (request.isOffer && QueueBehindOffers(request)) return;
    if (requests.Push(std::move(request))) RefreshShow();
}

bool MessageBoxView::QueueBehindOffers(const MessageBoxData& offer) {
    auto& [stacks, shown] = requests;
    const auto latest = std::ranges::find_if(stacks, &MessageBoxData::isOffer);
    if (!shown || (latest == stacks.end() && !shown->isOffer)) return false;
    const auto isRepeat = [&](const MessageBoxData& earlier) {
        return earlier.isOffer && earlier.resultCallback == offer.resultCallback;
    };
    if (!isRepeat(*shown) && std::ranges::none_of(stacks, isRepeat)) stacks.insert(latest, offer);
    return true;
}

bool MessageBoxView::Close(int id) {
    const bool wasStacked = std::erase_if(requests.stacks, [id](const auto& request) { return request.id == id; }) > 0;
    const bool wasShown = requests.currentShowData && requests.currentShowData->id == id;
    if (wasShown) {
        requests.currentShowData.reset();
        RefreshShow();
    }
    return wasStacked || wasShown;
}

void MessageBoxView::ClearAll() {
    requests = {};
    RefreshShow();
}

void MessageBoxView::SetContentText(std::string_view text) {
    contentText->SetText(text);
    if (auto* scroll = contentText->GetNode()->FindInParents<ScrollView>()) scroll->SetNormalizedPosition({0, 1});
}

void MessageBoxView::Answer(uint8_t result) {
    const std::optional<MessageBoxData> answered = requests.Pop();
    RefreshShow();
    if (answered) Guarded("a message box's callback", [&] { answered->resultCallback(result, answered->param); });
}

void MessageBoxView::RefreshShow() {
    const std::optional<MessageBoxData>& shown = requests.currentShowData;
    SetActive(shown.has_value());
    if (!shown) return;
    SetContentText(shown->content);
    SetOkText(shown->okStr);
    SetCancelText(shown->cancelStr);
    TakeKeys();
}

}  // namespace tyrsk
