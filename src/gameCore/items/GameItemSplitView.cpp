#include "gameCore/items/GameItemSplitView.h"

#include <algorithm>

#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/InputField.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

COMPONENT(GameItemSplitView, GameConfirmBox) {
    FIELD(splitNumInput);
    HANDLER(AddSplitNum, OnSplitNumChanged, OnOkClicked, OnCancelClicked);
}

void GameItemSplitView::Show(std::shared_ptr<GameItemGrid> item) {
    GameUI::Instance()->OpenConfirmBox("GameItemSplitView", [held = HeldItem(std::move(item))](GameConfirmBox* box) {
        static_cast<GameItemSplitView*>(box)->Init(held.Find());
        return true;
    });
}

void GameItemSplitView::Init(std::shared_ptr<GameItemGrid> item) {
    itemData = HeldItem(std::move(item));
    SetSplitNum(1);
}

void GameItemSplitView::SetSplitNum(int32_t num) {
    const auto stack = itemData.Find();
    if (!stack) return;
    splitNum = std::max(1, std::min(num, stack->item()->n16Num - 1));
    splitNumInput->SetTextSilently(std::to_string(splitNum));
}

void GameItemSplitView::OnSplitNumChanged() {
    if (splitNumInput->Text().empty()) {
        splitNum = 1;  // leaves the field empty, so that the player can type
        return;
    }
    SetSplitNum(TryParseInt(splitNumInput->Text()).value_or(1));
}

void GameItemSplitView::OnOkClicked() {
    SetSplitNum(splitNum);  // the stack may be smaller now
    if (const auto stack = itemData.Find(); stack && stack->item()->n16Num > 1) {
        const auto empty = Cache<ItemRegion>().FindEmptyItemGrid(Constants::EICT_Bag);
        if (!empty) return Tip::Show(StringConfig::GetValue("E_Client_6"));
        stack->RequestSplit(splitNum, empty->gridIndex);
    }
    Close();
}

}  // namespace tyrsk
