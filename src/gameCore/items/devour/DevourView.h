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

/// Lists the bag's items that can be devoured. A click selects an item, or in edit mode gives its template a rule.
class DevourView : public GameView, public ItemRegion::ItemListener {
public:
    /// Asks the server to break these items of the bag down.
    static void RequestDevour(std::vector<int64_t> serials);

    void OnOpend() override;
    void OnClosed() override;
    void OnItemContainerUpdated(int32_t icType) override;
    void OnItemChanged(int32_t icType, int32_t) override { OnItemContainerUpdated(icType); }

    /// Goes back to the first tab.
    void Refresh();
    void RebindItems();
    bool IsEditing() const { return isEditing; }
    /// Leaving edit mode saves the rules.
    void SetEditing(bool editing);

    bool IsSelected(const GameItemGrid& grid) const;
    void OnItemClicked(const GameItemGrid& grid);

private:
    DECLARED(DevourView);

    void OnCreate() override;

    /// Keeps the selection, as far as it is still listed.
    void LoadItems();
    void OnClickTab(int32_t itemType);
    void ToggleRule(int32_t tmplId);
    void OnDevourClicked();
    void OpenDevourView();

    Ref<GameWareTabCtr> tabCtr;
    Ref<CustomGridView> itemGrid;
    Ref<Node> btnEdit, btnExitEdit;
    Ref<Label> textBagNum;

    /// Serials, in the order of selection.
    std::vector<int64_t> selectList;
    bool isEditing = false;
    int32_t currentItemType = 0;
};

}  // namespace tyrsk
