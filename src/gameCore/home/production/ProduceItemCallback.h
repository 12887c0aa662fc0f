#pragma once

#include "gameCore/home/production/Production.h"
#include "gameCore/items/picker/ItemSelectView.h"

namespace tyrsk {

/// Has a seed or some water picked from the bag, and uses it on a field.
class ProduceItemCallback : public Tracked, public ItemSelectView::IFilterCallback {
public:
    enum class Operate { Seed, SpeedUp };

    /// `count` is the number of crops to order with a seed. With `selectNum` the player says how much water to pour.
    void SetBuild(int32_t id, Operate what, int32_t count, bool selectNum);
    /// Opens the picker.
    static void Show(int32_t buildId, Operate operate, int32_t num = 0, bool supportSelectNum = false);
    /// Never for what is offered at the player's stall.
    static bool Serves(const GameItemGrid& grid, Operate operate);
    /// `num` is the crops to order, or the water to pour.
    static void Use(const GameItemGrid& grid, int32_t buildId, Operate operate, int32_t num);

    std::string GetShowTitle() override { return "请选择生产种子"; }
    bool Match(const std::shared_ptr<GameItemGrid>& itemGrid) override { return Serves(*itemGrid, operate); }
    void OnSelectItem(const ItemSelectView::Slots* items, const ItemSelectView::Counts* nums) override;
    bool IsSupportSelectNum() override { return supportSelectNum; }
    bool IsShowSearchBox() override { return true; }
    bool IsShowClassify() override { return true; }
    bool IsWanted() const override { return IsStanding(buildId); }

private:
    int32_t buildId = 0;
    Operate operate{};
    int32_t num = 0;
    bool supportSelectNum = false;
};

}  // namespace tyrsk
