#include <gmock/gmock.h>

#include <ranges>

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerRouter.h"
#include "engine/ui/ScrollView.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/UIKit/CustomListView.h"
#include "support/engine/EngineTest.h"

namespace tyrsk {
namespace {

using testing::ElementsAre;

class NumberRow : public ScrollItemsViewItem {
public:
    void OnItemSourceChanged() override { caption->SetText("item " + ItemSource().ToString()); }
    Ref<Label> caption;
};
COMPONENT(NumberRow, ScrollItemsViewItem) {
    FIELD(caption);
}

struct Goods {
    int id, price;
    int Identity() const { return id; }
};

/// A list whose rows are as high as their text.
class MeasuredList : public CustomListView {
    float GetItemSpace(const Any& item) override {
        GetItemTemplate()->GetNode()->Get<NumberRow>()->caption->SetText("item " + item.ToString());
        return CustomListView::GetItemSpace(item);
    }
};
COMPONENT(MeasuredList, CustomListView) {}

class ListTest : public support::EngineTest {
protected:
    /// Shows a list that is exactly four rows high.
    void ShowNumbers(int count, const std::string& attributes = "") {
        root = Show(R"(<List size="300 200" gap="0" )" + attributes + R"(>
                         <ListRow component="NumberRow" height="50"><Text bind="caption"/></ListRow>
                       </List>)");
        list = root->FindInChildren<CustomListView>();
        list->OnSelectIndexChanged = {nullptr, [this](int index) { selections.push_back(index); }};
        list->SetItems(std::views::iota(0, count));
        Step();
    }
    bool IsMarked(int index) { return list->GetItemControl(index)->Find("select")->IsActive(); }
    int ControlCount() { return list->GetNode()->ChildCount(); }

    Node* root = nullptr;
    ScrollItemsView* list = nullptr;
    std::vector<int> selections;
};

TEST_F(ListTest, ReusesAFewControlsWhileThePlayerScrolls) {
    ShowNumbers(100'000);
    EXPECT_EQ(ControlCount(), 4) << "the fifth row only touches the view";
    Click("item 1");
    EXPECT_TRUE(IsMarked(1));

    Wheel(root, -10);
    EXPECT_FALSE(Sees("item 1"));
    EXPECT_FALSE(IsMarked(13));
    Click("item 14");
    EXPECT_THAT(selections, ElementsAre(1, 14));
    DragBy(root, {0, 90});
    Advance(3);
    EXPECT_EQ(selections.size(), 2u) << "a drag is no click";
    EXPECT_FALSE(Sees("item 12"));

    list->SetScrollPosition({0, 0});
    Step();
    Click("item 99999");
    EXPECT_EQ(*list->SelectedItem<int>(), 99'999);
    EXPECT_EQ(ControlCount(), 5);
}

TEST_F(ListTest, KeepsTheSelectedIndexWhenItemsAreInsertedOrDeleted) {
    ShowNumbers(3);
    Click("item 1");
    list->InsertItem(0, 7);
    Step();
    EXPECT_EQ(list->SelectedItem(), Any(0));
    EXPECT_TRUE(IsMarked(1));
    EXPECT_FALSE(IsMarked(2));

    list->DeleteItems(0, 1);
    Step();
    Click("item 2");
    list->SetItems(std::vector{4, 5, 6});
    EXPECT_EQ(TextOf(list->GetItemControl(2)), "item 6");
    EXPECT_TRUE(IsMarked(2));
    list->SetItems(std::vector{8});
    Step();
    EXPECT_THAT(selections, ElementsAre(1, 2, -1));
    EXPECT_EQ(TextOf(root), "item 8");

    list->SetItems(static_cast<const std::vector<int>*>(nullptr));
    Step();
    EXPECT_EQ(TextOf(root), "暂无内容");
    list->ExpectItems();
    Step();
    EXPECT_EQ(TextOf(root), "") << "the items are on their way";
    list->AddItems(std::vector{1, 2}, true);
    Step();
    EXPECT_EQ(TextOf(list->GetItemControl(0)), "item 2");
    EXPECT_FALSE(Sees("暂无内容"));
    EXPECT_EQ(ControlCount(), 4);
    EXPECT_THROW(list->DeleteItem(2), ArgumentOutOfRangeError);
}

TEST_F(ListTest, DeletesByIdentityAndFindsControlsByEquality) {
    ShowNumbers(2);
    const auto record = std::make_shared<Goods>();
    list->AddItem(record);
    Step();
    EXPECT_EQ(list->GetItemControl<NumberRow>(2)->Item<Goods>(), record.get());
    EXPECT_EQ(list->GetItemControlByItemSource(1), list->GetItemControl(1));
    EXPECT_FALSE(list->DeleteItem(Any(1)));
    EXPECT_TRUE(list->DeleteItem(list->GetItemSource(1)));
    EXPECT_TRUE(list->DeleteItem(record));
    EXPECT_EQ(list->ItemsCount(), 1);
}

TEST_F(ListTest, ARowCountsAsNewForAnotherItemButNotForNewNumbers) {
    ShowNumbers(0);
    const auto shared = [](int id, int price) { return std::make_shared<Goods>(id, price); };
    const struct {
        const char* change;
        ListItem item;
        bool isNew;
    } changes[] = {
        {"it comes", Goods{1, 10}, true},
        {"its price changes", Goods{1, 12}, false},
        {"another takes its place", Goods{2, 12}, true},
        {"it is shared now", shared(2, 12), false},
        {"its record is replaced", shared(2, 15), false},
        {"nothing is left of it", std::shared_ptr<Goods>(), true},
    };
    for (const auto& [change, item, isNew] : changes) {
        list->SetItems(std::vector{item});
        Step();
        EXPECT_EQ(PointerRouter::Instance().IsNew(list->GetItemControl(0)), isNew) << change;
        Advance(0.5f);
    }
}

TEST_F(ListTest, ScrollsToTheLastRequestAfterTheLayoutOfItsFrame) {
    ShowNumbers(0);
    list->SetScrollPosition({0, 0.5f});
    list->SetScrollPosition({0, 0});
    list->SetItems(std::views::iota(0, 50));
    Step();
    EXPECT_TRUE(Sees("item 49"));

    list->SetItems(std::views::iota(0, 6));
    Step();
    EXPECT_TRUE(Sees("item 2") && Sees("item 5")) << "a list that shrinks comes back into sight";
}

TEST_F(ListTest, FillsAWindowThatGrowsFromNothingAndFollowsItsSize) {
    ShowNumbers(20, R"(scale="0")");
    EXPECT_EQ(ControlCount(), 4);
    Box::Of(root)->SetSize({208, 300});
    Step();
    EXPECT_EQ(ControlCount(), 6);
    EXPECT_EQ(Box::Of(list->GetItemControl(0))->Width(), 200);
}

TEST_F(ListTest, ARowMayEmptyTheListAndACloneWorksToo) {
    ShowNumbers(0);
    list = root->Clone(Stage())->FindInChildren<CustomListView>();
    list->SetItems(std::views::iota(0, 9));
    list->itemBinding = {nullptr, [this](Node*, int index, const Any&) {
                             if (index == 2) list->DeleteAllItem();
                         }};
    Step(2);
    EXPECT_EQ(ControlCount(), 3);
    EXPECT_FALSE(SeesText("item"));
}

TEST_F(ListTest, TakesTheHeightOfARowFromItsContentIfNoneIsGiven) {
    root = Show(R"(<List component="MeasuredList" width="200" gap="0">
                     <ListRow component="NumberRow"><Text bind="caption" grow="1"/></ListRow>
                   </List>)");
    list = root->FindInChildren<MeasuredList>();
    list->SetItems(std::vector{"short", "a text that is far too long for one line, or even for two of them"});
    Step();
    EXPECT_EQ(Box::Of(list->GetItemControl(0))->Height(), 48);
    EXPECT_GT(Box::Of(list->GetItemControl(1))->Height(), 60);
    EXPECT_EQ(Box::Of(root)->Height(), list->ViewHeight());
    EXPECT_THAT(OverflowingLabels(), testing::IsEmpty());
}

TEST_F(ListTest, PlacesItemsInEveryDirection) {
    const struct {
        std::string kind, attributes;
        Rect first, last;
        Vec2 size;
    } cases[] = {
        {"List", R"(direction="TopToBottom")", {4, 123, 294, 20}, {4, 3, 294, 20}, {300, 144}},
        {"List", R"(direction="BottomToTop")", {4, 3, 294, 20}, {4, 123, 294, 20}, {300, 144}},
        {"List", R"(direction="LeftToRight")", {4, 3, 30, 196}, {164, 3, 30, 196}, {196, 200}},
        {"List", R"(direction="RightToLeft")", {164, 3, 30, 196}, {4, 3, 30, 196}, {196, 200}},
        {"ItemGrid", R"(columns="3")", {4, 33, 30, 20}, {44, 3, 30, 20}, {300, 54}},
        {"ItemGrid", R"(columns="3" direction="BottomToTop")", {4, 3, 30, 20}, {44, 33, 30, 20}, {300, 54}},
        {"ItemGrid", R"(columns="3" direction="LeftToRight")", {4, 179, 30, 20}, {44, 149, 30, 20}, {76, 200}},
        {"ItemGrid", R"(columns="3" direction="RightToLeft")", {44, 179, 30, 20}, {4, 149, 30, 20}, {76, 200}},
        {"ItemGrid", R"(fill="true" cellLength="40")", {4, 103, 142, 40}, {4, 3, 142, 40}, {300, 144}},
    };
    for (const auto& [kind, attributes, first, last, size] : cases) {
        SCOPED_TRACE(kind + " " + attributes);
        root = Show("<" + kind + R"( size="300 200" gap="10" padding="1 2 3 4" )" + attributes +
                    R"(><Box size="30 20"/></)" + kind + ">");
        list = root->FindInChildren<ScrollItemsView>();
        list->SetItems(std::views::iota(0, 5));
        Step();
        for (const auto& [index, expected] : {std::pair(0, first), std::pair(4, last)}) {
            const Box* control = Box::Of(list->GetItemControl(index));
            ASSERT_TRUE(control);
            EXPECT_EQ(control->AnchoredPosition(), expected.Min());
            EXPECT_EQ(control->Size(), expected.Size());
        }
        EXPECT_EQ(list->ViewSize(), size);
        EXPECT_EQ(Box::Of(list->GetNode())->Size(), size);
        EXPECT_EQ(list->ScrollRect()->horizontal, list->IsDirectionHorizontal());
    }
}

TEST_F(ListTest, ShowsEveryItemWithoutAViewport) {
    root = Show(R"(<ListView width="100"><Box height="500"/></ListView>)");
    list = root->Get<CustomListView>();
    list->SetItems(std::views::iota(0, 9));
    Step();
    EXPECT_TRUE(list->GetItemControl(8));
    EXPECT_EQ(Box::Of(root)->Height(), 4500);
}

}  // namespace
}  // namespace tyrsk
