#include "gameCore/items/GameItemSplitView.h"

#include <algorithm>

#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/InputField.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/items/GameItemGrid.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

COMPONENT(GameItemSplitView, GameConfirmBox) {
    FIELD(splitNumInput);
    HANDLER(AddSplitNum, OnSplitNumChanged, OnOkClicked, OnCancelClicked);
}

void GameItemSplitView::Show(std::shared_ptr<GameItemGrid> item) {
    GameUI::Instance()->OpenConfirmBox("GameItemSplitView", [item](GameConfirmBox* box) {
        static_cast<GameItemSplitView*>(box)->Init(item);
        return true;
    });
}

void GameItemSplitView::Init(std::shared_ptr<GameItemGrid> item) {
    itemData = std::move(item);
    SetSplitNum(1);
}

bool GameItemSplitView::HasStack() const {
    return itemData && !itemData->IsEmpty();
}

void GameItemSplitView::SetSplitNum(int32_t num) {
    if (!HasStack()) return;
    mSplitNum = std::max(1, std::min(num, itemData->item()->n16Num - 1));
    splitNumInput->SetTextSilently(std::to_string(mSplitNum));
}

void GameItemSplitView::OnSplitNumChanged() {
    SetSplitNum(TryParseInt(splitNumInput->Text()).value_or(1));
}

void GameItemSplitView::OnOkClicked() {
    if (HasStack()) {
        const auto empty = DataCache::Instance().FindEmptyItemGrid(Constants::EICT_Bag);
        if (!empty) return Tip::Show(StringConfig::GetValue("E_Client_6"));
        itemData->RequestSplit(mSplitNum, empty->gridIndex);
    }
    Close();
}

}  // namespace tyrsk
