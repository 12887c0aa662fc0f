#pragma once

#include <cstdint>
#include <memory>

#include "gameCore/items/HeldItem.h"
#include "gameCore/ui/GameConfirmBox.h"

namespace engine {
class InputField;
}

namespace tyrsk {

/// Asks how many items to split off a stack in the bag.
class GameItemSplitView : public GameConfirmBox {
public:
    /// Opens the box for the stack `item`.
    static void Show(std::shared_ptr<GameItemGrid> item);

    void Init(std::shared_ptr<GameItemGrid> item);
    /// Limits `num`, so that at least one item is split off and at least one stays.
    void SetSplitNum(int32_t num);

private:
    DECLARED(GameItemSplitView);

    void AddSplitNum() { SetSplitNum(splitNum + 1); }
    void OnSplitNumChanged();
    void OnOkClicked();
    void OnCancelClicked() { Close(); }

    Ref<InputField> splitNumInput;
    HeldItem itemData;
    int32_t splitNum = 1;
};

}  // namespace tyrsk
