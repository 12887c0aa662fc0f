#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/tables/Template.h"
#include "gameCore/data/regions/ForceRegion.h"
#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/dulm/Home.h"

namespace tyrsk {

class HunDunLaoutViewItem : public ScrollItemsViewItem {
    DECLARED(HunDunLaoutViewItem);

    void OnItemSourceChanged() override {
        const config::Template& model = *Item<config::Template>();
        textName->SetText(model.mapName);
        icon->SetIconId(model.mapPicture);
        objCurrent->SetActive(model.id == Cache<ForceRegion>().playerForceData()->byHomeModel);
    }

    Ref<Label> textName;
    Ref<IconImage> icon;
    Ref<Node> objCurrent;
};

COMPONENT(HunDunLaoutViewItem, ScrollItemsViewItem) {
    FIELD(textName, icon, objCurrent);
}

/// The window in which the player chooses the home map's layout.
class HunDunLaoutView : public GameView {
    DECLARED(HunDunLaoutView);

    void OnOpend() override {
        itemView->ClearItems();
        for (const config::Template& model : config::Template::configs()) itemView->AddItem(&model);
        itemView->SetSelectedIndex(0);
    }

    void OnSelectChanged() {
        const auto* selectCfg = itemView->SelectedItem<config::Template>();
        if (!selectCfg) return;
        textName->SetText(selectCfg->mapName);
        textDesc->SetText(selectCfg->mapDec);
        icon->SetIconId(selectCfg->mapPicture);
    }

    void OnClickBtnUse() {
        const auto* selectCfg = itemView->SelectedItem<config::Template>();
        if (!selectCfg) return;
        NetManager::Send(dulm::C2S_SetHomeModel{static_cast<uint8_t>(selectCfg->id)});
        Close();
    }

    Ref<ScrollItemsView> itemView;
    Ref<IconImage> icon;
    Ref<Label> textName, textDesc;
};

COMPONENT(HunDunLaoutView, GameView) {
    FIELD(itemView, icon, textName, textDesc);
    HANDLER(OnSelectChanged, OnClickBtnUse);
}

}  // namespace tyrsk
