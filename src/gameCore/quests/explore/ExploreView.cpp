/*
 * Draws one layer of the exploration as a grid of 18 cells and turns clicks into requests to the
 * data pool. ExploreView rebuilds all cells from the cached server state and the layer's table row
 * whenever the pool notifies it. Each LevelItem then decides from its cell alone what to draw and
 * what a click does. A click changes no cell directly, so the map moves on only with the next
 * notification.
 */
#include <array>
#include <functional>
#include <optional>
#include <tuple>

#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/ExploreInstance.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/RealmName.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/quests/explore/StoryTalkView.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {
namespace {

struct LevelCell {
    const config::ExploreInstance* layer = nullptr;
    /// Empty until the server has opened the cell.
    std::optional<ExploreRewardSync> record;
    bool isExit = false;
    bool glows = false;

    /// Whether the cell is open, but not passed yet.
    bool IsWaiting() const { return record && !record->isReward; }
    /// Two cells have the same identity when a click on them has the same effect.
    auto Identity() const { return std::tuple(layer, isExit, IsWaiting()); }
};

/// Returns a default value for an index outside the list.
template <class T>
T EntryOf(const std::vector<T>& list, int index) {
    return index >= 0 && index < std::ssize(list) ? list[index] : T();
}

}  // namespace

/// One cell of the exploration map: hidden, passed, the exit, or open with a story.
class LevelItem : public ScrollItemsViewItem {
    DECLARED(LevelItem);

    enum MaskType { MASK_TYPE_BLOCK, MASK_TYPE_SELECTED, MASK_TYPE_NEXT_LEVEL };

    const LevelCell& Cell() const { return *Item<LevelCell>(); }

    void OnItemSourceChanged() override {
        SetLvItemData(Cell());
        ShowNextLevelEffect(Cell().glows);
    }

    void ShowNextLevelEffect(bool show) { effect->SetActive(show); }

    void SetLvItemData(const LevelCell& cell) {
        // The exit also waits for a click, but it has no story, so it is drawn with the mask.
        const bool hasStory = cell.IsWaiting() && !cell.isExit;
        reward->SetActive(hasStory);
        mask->SetActive(!hasStory);
        if (hasStory) return ShowRewardIcon();
        if (!cell.record) return ShowMaskType(MASK_TYPE_BLOCK);
        // Only passed cells and the waiting exit get this far, so a cell that is not passed must
        // be the exit.
        ShowMaskType(cell.record->isReward ? MASK_TYPE_SELECTED : MASK_TYPE_NEXT_LEVEL);
    }

    void ShowRewardIcon() {
        // The table's lists are indexed by the cell's place in the grid. A list that is too short
        // gives a default value instead of a read past its end.
        rewardIcon->SetIcon("head", EntryOf(Cell().layer->icon, ItemIndex()));
        rewardName->SetText(EntryOf(Cell().layer->iconName, ItemIndex()));
    }

    void ShowMaskType(MaskType type) {
        // Indexed by `MaskType`, so the entries must stay in the order of the enum. The number is
        // the brightness of the mask, where 1 leaves its colour unchanged.
        constexpr std::pair<const char*, float> kLooks[] = {{"", 0.5f}, {"已闯关", 0.7f}, {"下一关", 1}};
        const auto [text, brightness] = kLooks[type];
        maskType->SetText(text);
        mask->GetNode()->Require<Button>()->shaded = type == MASK_TYPE_NEXT_LEVEL;
        mask->SetColor({brightness, brightness, brightness, 1});
    }

    void OnRewardClick() {
        const config::ExploreInstance& layer = *Cell().layer;
        if (layer.needLv > Cache<RoleRegion>().playerRoleLevel())
            return Tip::Show(StringConfig::GetValue("E_Combat_35"));
        // Cells beyond the end of the list share its last event: with 5 events, cell 9 uses index
        // 4. An empty list gives -1, which EntryOf() turns into a default value.
        const int index = std::min(ItemIndex(), int(layer.triggerEvent.size()) - 1);
        // Passes a copy of the record, because this control may show another cell when the player answers.
        StoryTalkView::Show(EntryOf(layer.triggerEvent, index),
                            std::bind_front(HandlerSelectionResult, Cell().record.value()));
    }

    // Static, so the answer does not depend on this control or on the cell it shows by then.
    static void HandlerSelectionResult(ExploreRewardSync at, int32_t rewardType, int32_t index) {
        DataPool::Instance().RequestExplore(at.x, at.y, int16_t(rewardType), index);
    }

    void OnMaskClick() {
        // The mask also covers hidden and passed cells, where a click must do nothing. The only
        // masked cell that waits is the exit.
        if (Cell().IsWaiting()) DataPool::Instance().RequestExplore(Cell().record->x, Cell().record->y, 0, 0);
    }

    Ref<Node> reward, effect;
    Ref<IconImage> rewardIcon;
    Ref<Label> rewardName, maskType;
    Ref<Image> mask;
};

COMPONENT(LevelItem, ScrollItemsViewItem) {
    FIELD(reward, effect, rewardIcon, rewardName, maskType, mask);
    HANDLER(OnRewardClick, OnMaskClick);
}

/// The current layer of the exploration. On the screen, a cell's `x` is its column and its `y` is its row.
class ExploreView : public GameView, public DataPool::ExploreListener {
    DECLARED(ExploreView);
    // `x` runs from 0 to 2 and `y` from 0 to 5. Cells are stored with `x` running fastest, so the
    // index is `y * MaxRow + x`: `x` 1 and `y` 2 give 7.
    static constexpr uint8_t MaxRow = 3, MaxCol = 6;
    using Cells = std::array<LevelCell, MaxCol * MaxRow>;

    void OnCreate() override {
        ListenOnlyWhileShown();
        DataPool::Instance().AddExploreListener(this);
    }
    void OnOpend() override { RefreshUI(); }
    void OnExploreInit() override { RefreshUI(); }
    void OnExploreUpdated() override { RefreshUI(); }

    void RefreshUI() {
        const auto& state = DataPool::Instance().exploreCache;
        const auto* exploreTmpl = state ? config::ExploreInstance::Find(state->nLayer) : nullptr;
        levelNum->SetText(exploreTmpl ? exploreTmpl->name : "");
        levelLimit->SetText(exploreTmpl ? "境界限制:" + RealmName(exploreTmpl->needLv) : "");
        exploreTmpl ? levelGridView->SetItems(CellsOf(*state, *exploreTmpl)) : levelGridView->ClearItems();
    }

    static Cells CellsOf(const NET_S2C_InitExploreReward& state, const config::ExploreInstance& layer) {
        Cells cells;
        // Every cell needs the layer, even a hidden one, because the click handlers read it
        // without a check.
        for (LevelCell& cell : cells) cell.layer = &layer;
        // The exit lies in the last line of the grid: an `endX` of 1 gives index 16. An `endX`
        // outside the grid means that no exit is shown.
        LevelCell* exit = state.endX < MaxRow ? &cells[(MaxCol - 1) * MaxRow + state.endX] : nullptr;
        // Gives the exit a record of its own, because IsWaiting() is false without one and the
        // exit would look hidden.
        if (exit) *exit = {&layer, ExploreRewardSync{.x = state.endX, .y = MaxCol, .isReward = false}, true};
        for (const ExploreRewardSync& record : state.sInfo) {
            // Must come before the index is computed, since a bad position could hit another cell:
            // `x` 3 and `y` 0 would give index 3, which belongs to `x` 0 and `y` 1.
            if (record.x >= MaxRow || record.y >= MaxCol) continue;
            cells[record.y * MaxRow + record.x].record = record;
            // The exit glows once a cell with `y` 4 or 5 has been passed. This has to come after
            // the exit was assigned above, which resets the glow.
            if (exit && record.isReward && record.y >= MaxCol - 2) exit->glows = true;
        }
        return cells;
    }

    Ref<CustomGridView> levelGridView;
    Ref<Label> levelNum, levelLimit;
};

COMPONENT(ExploreView, GameView) {
    FIELD(levelGridView, levelNum, levelLimit);
}

}  // namespace tyrsk
