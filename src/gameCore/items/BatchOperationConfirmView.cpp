#include "gameCore/items/BatchOperationConfirmView.h"

#include <algorithm>

#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

COMPONENT(BatchOperationConfirmView, GameConfirmBox) {
    FIELD(textTitle, okBtnDesc, cancelBtnDesc, inputNum, slider);
    HANDLER(OnSliderChanged, OnInputEnded, OnBtnAddClick, OnBtnDelClick, OnBtnOkClick);
}

void BatchOperationConfirmView::Open(std::string_view title, std::string_view okDesc, std::string_view cancelDesc,
                                     int32_t max, int32_t min, Callback<int32_t> okCallback) {
    const auto ui = GameUI::Instance();
    if (auto* box = ui ? ui->GetConfirmBox<BatchOperationConfirmView>() : nullptr)
        box->Show(title, okDesc, cancelDesc, max, min, std::move(okCallback));
}

void BatchOperationConfirmView::Show(std::string_view title, std::string_view okDesc, std::string_view cancelDesc,
                                     int32_t most, int32_t least, Callback<int32_t> callback) {
    textTitle->SetText(title);
    okBtnDesc->SetText(okDesc);
    cancelBtnDesc->SetText(cancelDesc);
    max = most;
    min = least;
    okCallback = std::move(callback);
    RefreshCurrentNum(min, true);
    Open();
}

void BatchOperationConfirmView::OnClosed() {
    okCallback = {};
    min = max = 0;
}

void BatchOperationConfirmView::RefreshCurrentNum(int32_t num, bool refreshSlider) {
    currentNum = num;
    inputNum->SetTextSilently(std::to_string(num));
    if (refreshSlider) RefreshSlider();
}

void BatchOperationConfirmView::RefreshSlider() {
    slider->SetValueSilently(min < max ? static_cast<float>(currentNum - min) / static_cast<float>(max - min) : 1);
}

void BatchOperationConfirmView::Choose(int64_t num) {
    RefreshCurrentNum(int32_t(std::max<int64_t>(min, std::min<int64_t>(num, max))), true);
}

void BatchOperationConfirmView::OnSliderChanged(float value) {
    RefreshCurrentNum(min + ToInt(static_cast<float>(max - min) * value), false);
}

void BatchOperationConfirmView::OnInputEnded() {
    RefreshCurrentNum(TryParseInt(inputNum->Text()).value_or(currentNum), true);
}

void BatchOperationConfirmView::OnBtnOkClick() {
    // Closes first, because the callback may open this box again.
    const Callback<int32_t> callback = okCallback;
    Close();
    callback(currentNum);
}

}  // namespace tyrsk
