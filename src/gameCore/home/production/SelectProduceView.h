#pragma once

#include <functional>
#include <vector>

#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/ui/GameView.h"

namespace config {
struct Forging;
}

namespace engine {
class Label;
}

namespace tyrsk {

class HDZFDTabCtr;
class ItemTmplImage;
class MonsterSkillBlock;
class ScrollItemsView;
class SPChildTabCtr;

/// The recipes of one building: a tab for each quality, a row for each series, and a bar with the recipes of the
/// selected series. The code calls the recipes of a series its stages.
class SelectProduceView : public GameView, public ItemRegion::ItemListener {
public:
    using Recipes = std::vector<const config::Forging*>;

    struct Request {
        int32_t buildId = 0;
        Recipes produceList;
        /// The shown recipe. The initial value has no effect, because the view selects the first recipe when it opens.
        int32_t produceId = 0;
        /// Called with the confirmed recipe. Returns true to close the view.
        std::function<bool(const config::Forging&)> resultCallback;
    };

    static void Show(Request request);
    /// Updates the view after a change of materials or formulas. Keeps the selection.
    void RefreshHeld();

private:
    DECLARED(SelectProduceView);

    void OnCreate() override;
    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override;
    void OnItemContainerUpdated(int32_t) override { RefreshHeld(); }
    void OnItemChanged(int32_t, int32_t) override { RefreshHeld(); }

    void OnClickTabQuality(int index) { LoadProducesByQuality(index + 1); }
    void LoadProducesByQuality(int32_t quality);
    void OnProduceSelectChanged();
    void OnClickSpChildTab(const config::Forging& stage) { UpdateProduce(stage); }
    void UpdateProduce(const config::Forging& recipe);
    void ShowMaterials(const config::Forging& recipe);
    void ShowRequirements(const config::Forging& recipe);
    void OnClicked();

    Ref<ScrollItemsView> produceListView;
    Ref<HDZFDTabCtr> tabQualityCtr;
    Ref<SPChildTabCtr> spChildTabCtr;
    Ref<Label> nameText, timeText, probText, descText, realmText, lifeText;
    Ref<Node> details, noActiveSign, haveNoStuff, haveNoSkill;
    Ref<ItemTmplImage> itemImage;
    /// Each node has an item's icon, and the labels "name" and "num".
    std::vector<Ref<Node>> stuffImage;
    Ref<MonsterSkillBlock> skillBlock;

    Request request;
};

}  // namespace tyrsk
