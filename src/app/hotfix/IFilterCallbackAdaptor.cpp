#include "app/hotfix/IFilterCallbackAdaptor.h"

#include "gameCore/data/GameItemGrid.h"

namespace tyrsk {
namespace {

std::string Qualified(const char* operation) {
    return std::string("ItemSelectView.IFilterCallback.") + operation;
}

}  // namespace

std::string IFilterCallbackAdaptor::GetShowTitle() {
    return instance.CallForText(Qualified("GetShowTitle"));
}

bool IFilterCallbackAdaptor::Match(const std::shared_ptr<GameItemGrid>& itemGrid) {
    return instance.CallForFlag(false, Qualified("Match"), itemGrid);
}

bool IFilterCallbackAdaptor::IsShowBuyItem() {
    return instance.CallForFlag(false, Qualified("IsShowBuyItem"));
}

void IFilterCallbackAdaptor::OnBuyItemClicked() {
    instance.Call(Qualified("OnBuyItemClicked"));
}

bool IFilterCallbackAdaptor::IsShowNoneItem() {
    return instance.CallForFlag(false, Qualified("IsShowNoneItem"));
}

bool IFilterCallbackAdaptor::CanSelectItem(const std::shared_ptr<GameItemGrid>& itemGrid, int32_t selectedItemNum) {
    return instance.CallForFlag(false, Qualified("CanSelectItem"), itemGrid, selectedItemNum);
}

void IFilterCallbackAdaptor::OnSelectItem(const ItemSelectView::Slots* selectedItem,
                                          const ItemSelectView::Counts* selectedItemNum) {
    instance.Call(Qualified("OnSelectItem"), selectedItem, selectedItemNum);
}

bool IFilterCallbackAdaptor::IsSupportSelectNum() {
    return instance.CallForFlag(false, Qualified("IsSupportSelectNum"));
}

bool IFilterCallbackAdaptor::IsShowSearchBox() {
    return instance.CallForFlag(false, Qualified("IsShowSearchBox"));
}

int32_t IFilterCallbackAdaptor::GetMultSelectNum() {
    return FromScript<int32_t>(instance.Call(Qualified("GetMultSelectNum")).value_or(1));
}

bool IFilterCallbackAdaptor::IsShowClassify() {
    return instance.CallForFlag(false, Qualified("IsShowClassify"));
}

}  // namespace tyrsk
