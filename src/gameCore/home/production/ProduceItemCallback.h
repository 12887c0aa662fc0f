#pragma once

#include "gameCore/home/production/Production.h"
#include "gameCore/items/picker/ItemSelectView.h"

namespace tyrsk {

/// Lets the player pick a seed or growth water from the bag, and uses it on a field.
class ProduceItemCallback : public Tracked, public ItemSelectView::IFilterCallback {
public:
    enum class Operate { Seed, SpeedUp };

    /// For a seed, `count` is the number of crops that the client requests. For growth water, the player chooses the
    /// amount if `selectNum` is true, and otherwise uses one.
    void SetBuild(int32_t id, Operate what, int32_t count, bool selectNum);
    /// Opens the picker.
    static void Show(int32_t buildId, Operate operate, int32_t num = 0, bool supportSelectNum = false);
    /// Whether the item is a seed, or growth water for SpeedUp. False for an item that the player offers at the stall.
    static bool IsSuitable(const GameItemGrid& grid, Operate operate);
    /// `num` is the number of crops to order, or the amount of water to use.
    static void Use(const GameItemGrid& grid, int32_t buildId, Operate operate, int32_t num);

    std::string GetShowTitle() override { return "请选择生产种子"; }
    bool Match(const std::shared_ptr<GameItemGrid>& itemGrid) override { return IsSuitable(*itemGrid, operate); }
    void OnSelectItem(const ItemSelectView::Slots* items, const ItemSelectView::Counts* nums) override;
    bool IsSupportSelectNum() override { return supportSelectNum; }
    bool IsShowSearchBox() override { return true; }
    bool IsShowClassify() override { return true; }
    bool IsWanted() const override { return BuildingExists(buildId); }

private:
    int32_t buildId = 0;
    Operate operate{};
    int32_t num = 0;
    bool supportSelectNum = false;
};

}  // namespace tyrsk
