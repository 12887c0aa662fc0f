#include <ranges>

#include "engine/ui/Label.h"
#include "gallery/Gallery.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsView.h"

namespace tyrsk {
namespace {

constexpr const char* kKit = R"(
<Window title="列表与页签" size="1120 640">
  <Row gap="20" grow="1">
    <SideTabs><TabItem text="成员" page="members"/><TabItem text="申请"/><TabItem text="未开放" interactable="false"/></SideTabs>
    <Column name="members" grow="1" gap="8">
      <SearchInput name="search" hint="搜索成员" SearchSources="青云弟子"/>
      <ListHeader>
        <Text text="名称" style="muted" grow="1"/>
        <Text text="境界" style="muted" width="80"/>
      </ListHeader>
      <List name="rows" grow="1">
        <ListRow>
          <Icon size="36 36" sprite="@theme/inline:6"/>
          <Text name="who" style="oneLine" grow="1"/>
          <Text text="筑基中期" color="jade" width="80"/>
        </ListRow>
      </List>
    </Column>
    <Column width="400" gap="12">
      <Tabs><TabItem text="全部"/><TabItem text="丹药"/><TabItem text="材料"/></Tabs>
      <ItemGrid name="cells" columns="5" height="200">
        <IconSlot component="ScrollItemsViewItem Button" onClick="Select" selectBind="selectMark">
          <StateImage into="overlay" bind="cornerShow" anchor="top left" size="22 22" offset="3 -3"
                      configs="1 @theme/inline:0, 2 @theme/inline:2, 3 @theme/inline:3"/>
        </IconSlot>
      </ItemGrid>
      <List style="well" grow="1" empty="还没有人申请"><ListRow/></List>
      <Row gap="20"><Switch text="自动回收" on="true"/><Switch text="极品装备"/><Slot size="56 56"><FlowBorder/></Slot></Row>
      <SlicedBar amount="0.6"/>
    </Column>
  </Row>
</Window>)";

APP_GALLERY(ListsAndTabs) {
    Show(kKit);
    auto* rows = Get<ScrollItemsView>("rows");
    rows->itemBinding = {rows, [](Node* row, int index, const Any&) {
                             row->Find("who")->Get<Label>()->SetText("青云弟子" + std::to_string(index + 1));
                         }};
    rows->SetItems(std::views::iota(0, 30));
    auto* cells = Get<ScrollItemsView>("cells");
    cells->itemBinding = {
        cells, [](Node* cell, int index, const Any&) { cell->FindInChildren<IconImage>()->SetCorner(index % 4); }};
    cells->SetItems(std::views::iota(0, 40));
    Step();
    Click("青云弟子2");
    Click(cells->GetItemControl(0));
    Fill("search", "青");
}

}  // namespace
}  // namespace tyrsk
