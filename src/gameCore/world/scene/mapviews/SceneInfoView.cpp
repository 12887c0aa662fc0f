// The world map, and the window with information about one map, which opens from the world map's buttons.

#include "Zevrin.CoreModule/Existing.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/character/inspect/MonsterView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/HeadIcon.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {

class SceneInfoView : public GameView {
public:
    static void Show(const config::SceneTmpl& scene) { GameUI::Open("SceneInfoView", &scene); }

private:
    DECLARED(SceneInfoView);

    bool OnBeforeOpen(const Any& param) override {
        const auto* scene = ParamAs<const config::SceneTmpl*>(param);
        if (scene) sceneTmpl = *scene;
        return scene != nullptr;
    }
    void OnOpend() override { RefreshUI(); }

    void RefreshUI() {
        textTitle->SetText(sceneTmpl->name);
        textDesc1->SetText(sceneTmpl->mapDec1);
        textDesc2->SetText(sceneTmpl->mapDec2);
        monsterView->SetItems(sceneTmpl->monsterShow);
        btnTrans->SetActive(sceneTmpl->postId != 0);
    }
    void OnUpdate() override { btnTrans->SetInteractable(!IsHere()); }

    bool IsHere() const {
        const GameScene* scene = GameScene::Current();
        return scene && sceneTmpl && scene->SceneMapId == sceneTmpl->id;
    }
    void OnClickBtnTrans() {
        if (CPlayerEntity* player = GameScene::CurrentPlayer(); player && !IsHere())
            player->TryRequestPosthouseTeleport(0, Existing(sceneTmpl).postId);
    }

    Ref<Label> textTitle, textDesc1, textDesc2;
    Ref<CustomListView> monsterView;
    Ref<Button> btnTrans;
    const config::SceneTmpl* sceneTmpl = nullptr;
};

class SceneInfoMonsterItem : public ScrollItemsViewItem {
    DECLARED(SceneInfoMonsterItem);

    void OnItemSourceChanged() override {
        monsterTmpl = config::MonsterTmpl::Find(*Item<int32_t>());
        icon->Show(monsterTmpl ? monsterTmpl->icon : 0);
        textName->SetText(monsterTmpl ? monsterTmpl->name : "");
    }
    void OnClickThis() {
        if (monsterTmpl) MonsterView::Show(*monsterTmpl);
    }

    Ref<HeadIcon> icon;
    Ref<Label> textName;
    const config::MonsterTmpl* monsterTmpl = nullptr;
};

class WorldMapView : public GameView {
    DECLARED(WorldMapView);

    void OnClickBtn(int32_t sceneID) {
        if (const config::SceneTmpl* scene = config::SceneTmpl::Find(sceneID)) SceneInfoView::Show(*scene);
    }
};

COMPONENT(WorldMapView, GameView) {
    HANDLER(OnClickBtn);
}

COMPONENT(SceneInfoView, GameView) {
    FIELD(textTitle, textDesc1, textDesc2, monsterView, btnTrans);
    HANDLER(OnClickBtnTrans);
}

COMPONENT(SceneInfoMonsterItem, ScrollItemsViewItem) {
    FIELD(icon, textName);
    HANDLER(OnClickThis);
}

}  // namespace tyrsk
