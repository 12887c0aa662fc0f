#pragma once

#include <string>

#include "engine/scene/Event.h"
#include "gameCore/ui/GameConfirmBox.h"

namespace engine {
class InputField;
class Label;
class Slider;
}  // namespace engine

namespace tyrsk {

/// Asks the player for a count. A typed count may be outside the range, so the caller must check it.
class BatchOperationConfirmView : public GameConfirmBox {
public:
    using GameConfirmBox::Open;

    /// Shows GameUI's box. Calls `okCallback` only when the player clicks OK.
    static void Open(std::string_view title, std::string_view okDesc, std::string_view cancelDesc, int32_t max,
                     int32_t min, Callback<int32_t> okCallback);
    void Show(std::string_view title, std::string_view okDesc, std::string_view cancelDesc, int32_t max, int32_t min,
              Callback<int32_t> okCallback);

private:
    DECLARED(BatchOperationConfirmView);

    void OnClosed() override;
    void RefreshCurrentNum(int32_t num, bool refreshSlider);
    void RefreshSlider();
    void Choose(int64_t num);
    void OnSliderChanged(float value);
    void OnInputEnded();
    void OnBtnAddClick() { Choose(int64_t{currentNum} + 1); }
    void OnBtnDelClick() { Choose(int64_t{currentNum} - 1); }
    void OnBtnOkClick();

    Ref<Label> textTitle, okBtnDesc, cancelBtnDesc;
    Ref<InputField> inputNum;
    Ref<Slider> slider;
    int32_t min = 0;
    int32_t max = 0;
    int32_t currentNum = 0;
    Callback<int32_t> okCallback;
};

}  // namespace tyrsk
