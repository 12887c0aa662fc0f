#pragma once

#include "gameCore/items/picker/ItemSelectView.h"

namespace tyrsk {

/// Has a seed or some water picked from the bag, and uses it on a field.
class ProduceItemCallback : public Tracked, public ItemSelectView::IFilterCallback {
public:
    enum class Operate { Seed, SpeedUp };

    /// `num` is the number of crops to order with a seed.
    ProduceItemCallback(int32_t buildId, Operate operate, int32_t num) : buildId(buildId), operate(operate), num(num) {}

    /// Opens the picker.
    static void Show(int32_t buildId, Operate operate, int32_t num = 0);
    /// Never for what is offered at the player's stall.
    static bool Serves(const GameItemGrid& grid, Operate operate);
    static void Use(const GameItemGrid& grid, int32_t buildId, Operate operate, int32_t num = 0);

    std::string GetShowTitle() override { return "请选择生产种子"; }
    bool Match(const std::shared_ptr<GameItemGrid>& itemGrid) override { return Serves(*itemGrid, operate); }
    void OnSelectItem(const ItemSelectView::Slots* items, const ItemSelectView::Counts* nums) override;
    bool IsShowSearchBox() override { return true; }
    bool IsShowClassify() override { return true; }

private:
    const int32_t buildId;
    const Operate operate;
    const int32_t num;
};

}  // namespace tyrsk
