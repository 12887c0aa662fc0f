#pragma once

#include "gameCore/data/regions/CoinRegion.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/home/production/Production.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Image;
class InputField;
class Label;
}  // namespace engine

namespace tyrsk {

class HDZSuccessRateShow;
class IconImage;
class ItemTmplImage;
class RoleBaseHead;
class ScrollItemsView;

/// The window of one building on the home map: its next grade, its production and its worker.
class BuildGradeView : public GameView,
                       public BuildUpdateListener,
                       public ItemRegion::ItemListener,
                       public CoinRegion::CoinListener {
public:
    static void Show(const BuildPtr& building);

private:
    DECLARED(BuildGradeView);

    void OnCreate() override;
    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override;
    void OnUpdated(const BuildPtr& updateData, bool) override;
    void OnRemoved(const BuildPtr& updateData) override;
    void OnItemContainerUpdated(int32_t) override { RefreshHeld(); }
    void OnItemChanged(int32_t, int32_t) override { RefreshHeld(); }
    void OnRoleCoinChanged(uint8_t, int64_t) override { RefreshHeld(); }
    void OnUpdate() override;
    bool IsShowing(const dulm::BuildData& data) const;

    void UpdateInfo();
    void ShowFilterPanle(bool visited);
    void UpdateCost(const config::BuildingInfo& row);
    void UpdateProduce(BuildTypeEnum kind);
    void RefreshHeld();
    void UpdateTimeShow(const config::Forging& recipe);
    void UpdateActor();

    int32_t TypedCount() const;
    void OnLevelUpClicked();
    void OnRepairClicked();
    void OnRemoveClicked();
    void RemoveCallBack(uint8_t isOk, int32_t buildId);
    void OnProduceClicked();
    void OnCancelProduceClicked();
    void OnOpenProduceClicked();
    void OnSelectActorClicked();
    void OnClickBtnCancleWork();

    Ref<Label> nameText, descText, moneyText;
    Ref<IconImage> picture;
    Ref<ScrollItemsView> costContent;
    Ref<Node> ownerPanel, filterPanel, lvBtn, removeBtn, repairBtn, damagedText;

    Ref<Node> productionBlock, produce, noProduce, stuff, orderControls, countHint, seedBtn, recipeBtn, cancelBtn;
    Ref<ItemTmplImage> item;
    Ref<Label> produceName, cost, curNum, textResidue, time, rate;
    Ref<Image> progressBar;
    Ref<InputField> numInputField;

    Ref<Node> workerBlock, btnCancelWork, rates;
    Ref<RoleBaseHead> head;
    Ref<HDZSuccessRateShow> textSuccessRate;
    Ref<Label> xiaolvText;

    BuildPtr build;
};

}  // namespace tyrsk
