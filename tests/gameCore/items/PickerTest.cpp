#include <gmock/gmock.h>

#include "engine/ui/Dropdown.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/items/picker/SelectItemGrid.h"
#include "support/core/LogCapture.h"
#include "support/game/GearTest.h"

namespace tyrsk {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

class PickerTest : public support::GearTest, public Tracked, public ItemSelectView::IFilterCallback {
protected:
    PickerTest() {
        pills = Give(kHealthPill, 12);
        fangs = Give(kFang, 3);
        sword = Give(kWoodSword);
    }

    void Open() {
        ItemSelectView::Show(this);
        FinishLoading();
    }
    bool IsOpen() { return Ui().IsViewOpened("ItemSelectView"); }

    std::string GetShowTitle() override { return "请挑选"; }
    bool Match(const std::shared_ptr<GameItemGrid>& grid) override { return grid->tmpl()->id != unwanted; }
    bool CanSelectItem(const std::shared_ptr<GameItemGrid>& grid, int32_t) override { return !grid->equipSpec(); }
    bool IsSupportSelectNum() override { return withCounts; }
    bool IsShowNoneItem() override { return true; }
    bool IsShowSearchBox() override { return true; }
    bool IsShowClassify() override { return true; }
    int32_t GetMultSelectNum() override { return most; }
    void OnSelectItem(const ItemSelectView::Slots* items, const ItemSelectView::Counts* counts) override {
        ++answers;
        choseNone = !items;
        chosen.clear();
        for (size_t i = 0; items && i < items->size(); ++i) {
            chosen.emplace_back((*items)[i]->item()->n64_serial, (*counts)[i]);
        }
    }

    int64_t pills, fangs, sword;
    bool withCounts = true, choseNone = false;
    int32_t most = 1, answers = 0, unwanted = 0;
    std::vector<std::pair<int64_t, int32_t>> chosen;
};

TEST_F(PickerTest, KeepsTheCountWithinTheStack) {
    Open();
    Click("+1");
    EXPECT_TRUE(Sees("还未选择道具!"));
    Click("狼牙");
    Click("回春丹");
    for (const auto& [typed, count] : {std::pair{"0", "1"}, {"99", "12"}, {"5", "5"}, {"abc", "5"}, {"-3", "1"}}) {
        Fill("input_Num", typed);
        Key(KeyCode::Return);
        EXPECT_EQ(TextOf("selectInfo"), std::string("已选择道具[回春丹x") + count + "]") << typed;
    }
    Fill("input_Num", "7");
    EXPECT_EQ(TextOf("selectInfo"), "已选择道具[回春丹x7]") << "while it is typed";
    Key(KeyCode::Backspace);
    EXPECT_EQ(TextOf("selectInfo"), "已选择道具[回春丹x1]") << "an empty field changes nothing";
    Click("-10");
    Click("+10");
    ClickAndSettle("确定");
    EXPECT_THAT(chosen, ElementsAre(Pair(pills, 11)));
    EXPECT_FALSE(IsOpen());
}

TEST_F(PickerTest, ReturnsTheChosenItemsEvenIfTheyHaveMoved) {
    most = 2;
    Open();
    Click("狼牙");
    Click("回春丹");
    Remove(fangs);
    Give(kHide, 3);
    const int16_t order[] = {2, 1, 0};
    Cache<ItemRegion>().ReorderItemsContainer(Constants::EICT_Bag, order);
    Click("确定");
    EXPECT_THAT(chosen, ElementsAre(Pair(pills, 1)));
}

TEST_F(PickerTest, WithoutCountsOneClickChoosesTheItem) {
    withCounts = false;
    Open();
    ClickAndSettle("狼牙");
    EXPECT_THAT(chosen, ElementsAre(Pair(fangs, 1)));
    Open();
    ClickAndSettle("桃木剑");
    EXPECT_THAT(chosen, IsEmpty());
    EXPECT_FALSE(choseNone);
    Open();
    ClickAndSettle("空");
    EXPECT_TRUE(choseNone);
    EXPECT_EQ(answers, 3);

    zevrin::LogCapture refusals;
    Ui().OpenView("ItemSelectView", 5);
    FinishLoading();
    EXPECT_FALSE(IsOpen());
    EXPECT_THAT(refusals.Warnings(), testing::Contains(testing::StartsWith("ItemSelectView takes a")));
}

TEST_F(PickerTest, ItsFiltersStayActiveWhenTheBagChanges) {
    Open();
    Fill("imput_search", "狼");
    Click("搜索");
    Give(kHide);
    Step();
    EXPECT_TRUE(Sees("狼牙") && Sees("狼皮") && !Sees("回春丹"));
    Click("drop_selectType");
    Click("丹药");
    EXPECT_FALSE(Sees("狼牙") || Sees("回春丹"));
    Click("清除");
    Give(kHide);
    Step();
    EXPECT_TRUE(Sees("回春丹") && !Sees("狼皮"));
}

TEST_F(PickerTest, SlotsOfAGroupHaveFiltersAndNeverTheSameItem) {
    Give(kHide, 2);
    Show(R"(<Row component="SelectItemGridGroup" anchor="left" size="240 120">
              <SelectItemSlot name="first" component="SelectItemGridDefaultFilter" filterItemTmplId="10101"/>
              <SelectItemSlot name="second" text="辅料"/>
            </Row>)");
    ClickAndSettle("first");
    EXPECT_FALSE(Sees("狼皮") || Sees("前去购买"));
    Click("ItemSelectView/狼牙");
    Click("+1");
    ClickAndSettle("确定");
    EXPECT_EQ(Get<SelectItemGrid>("first")->itemGrid(), Cache<ItemRegion>().FindBagItem(fangs));
    EXPECT_EQ(Get<SelectItemGrid>("first")->itemNum(), 2);

    ClickAndSettle("second");
    EXPECT_TRUE(Sees("狼皮") && !Sees("ItemSelectView/狼牙"));
    ClickAndSettle("空");
    EXPECT_TRUE(Sees("second/辅料"));
}

TEST_F(PickerTest, ItsRowsKeepTheirItemsWhenTheBagIsSorted) {
    unwanted = kFang;
    withCounts = false;
    const std::function<void()> exchanges[] = {
        [] {
            Receive(NET_SIS_item_reorder{.eConType = Constants::EICT_Bag, .n16OldIndex = {1, 0, 2}});
        },
        [this] {
            Receive(NET_SIS_item_position_change{0, Constants::EICT_Bag, pills, fangs, 0, 1, 12, 3});
        },
    };
    for (const auto& exchange : exchanges) {
        Open();
        exchange();
        Step();
        Click("回春丹");
        EXPECT_THAT(chosen, ElementsAre(Pair(pills, 1)));
        FinishLoading();
    }
}

}  // namespace
}  // namespace tyrsk
