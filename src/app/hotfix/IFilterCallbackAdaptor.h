#pragma once

#include "app/hotfix/ModuleObject.h"
#include "gameCore/items/picker/ItemSelectView.h"

namespace tyrsk {

/// Lets an object of the hot-fix module give the rules of the item picker. Its methods have the interface's name in
/// front: "ItemSelectView.IFilterCallback.Match". A missing one answers no, or nothing.
class IFilterCallbackAdaptor final : public Tracked, public ItemSelectView::IFilterCallback {
public:
    explicit IFilterCallbackAdaptor(ScriptRef instance) : instance(std::move(instance)) {}

    std::string GetShowTitle() override;
    bool Match(const std::shared_ptr<GameItemGrid>& itemGrid) override;
    bool IsShowBuyItem() override;
    void OnBuyItemClicked() override;
    bool IsShowNoneItem() override;
    bool CanSelectItem(const std::shared_ptr<GameItemGrid>& itemGrid, int32_t selectedItemNum) override;
    void OnSelectItem(const ItemSelectView::Slots* selectedItem,
                      const ItemSelectView::Counts* selectedItemNum) override;
    bool IsSupportSelectNum() override;
    bool IsShowSearchBox() override;
    /// 1 when the method is missing.
    int32_t GetMultSelectNum() override;
    bool IsShowClassify() override;

private:
    ModuleObject instance;
};

}  // namespace tyrsk
