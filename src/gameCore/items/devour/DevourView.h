#pragma once

#include <cstdint>
#include <vector>

#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

class CustomGridView;
class GameWareTabCtr;

/// Lists the bag's items that can be devoured. A click selects or deselects an item. In edit mode, a click adds or
/// removes the rule for its template.
class DevourView : public GameView, public ItemRegion::ItemListener {
public:
    /// Requests to break down these items of the bag.
    static void RequestDevour(std::vector<int64_t> serials);

    void OnOpend() override;
    void OnClosed() override;
    void OnItemContainerUpdated(int32_t icType) override;
    void OnItemChanged(int32_t icType, int32_t) override { OnItemContainerUpdated(icType); }

    /// Reloads the items and selects the first tab.
    void Refresh();
    void RebindItems();
    bool IsEditing() const { return isEditing; }
    /// Saves the rules when edit mode ends.
    void SetEditing(bool editing);

    bool IsSelected(const GameItemGrid& grid) const;
    void OnItemClicked(const GameItemGrid& grid);

private:
    DECLARED(DevourView);

    void OnCreate() override;

    /// Reloads the items. Keeps the selected ones that are still listed.
    void LoadItems();
    void OnClickTab(int32_t itemType);
    void ToggleRule(int32_t tmplId);
    void OnDevourClicked();
    void OpenDevourView();

    Ref<GameWareTabCtr> tabCtr;
    Ref<CustomGridView> itemGrid;
    Ref<Node> btnEdit, btnExitEdit;
    Ref<Label> textBagNum;

    /// Serial numbers, in the order of selection.
    std::vector<int64_t> selectList;
    bool isEditing = false;
    int32_t currentItemType = 0;
};

}  // namespace tyrsk
