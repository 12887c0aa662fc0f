#pragma once

#include "app/hotfix/ModuleObject.h"
#include "gameCore/items/picker/ItemSelectView.h"

namespace tyrsk {

/// Lets an object of the hot-fix module control the item picker. The names of its methods start with the interface's
/// name: "ItemSelectView.IFilterCallback.Match". A missing method returns false or an empty value.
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
    /// Returns 1 when the method is missing.
    int32_t GetMultSelectNum() override;
    bool IsShowClassify() override;

private:
    ModuleObject instance;
};

}  // namespace tyrsk
