#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/guild/GuildPage.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {

class GuildBuildItem : public ScrollItemsViewItem {
    DECLARED(GuildBuildItem);

    void OnItemSourceChanged() override {
        const GuildBuild& build = *Item<GuildBuild>();
        const auto* kind = config::MonsterTmpl::Find(build.typeID);
        const auto* scene = config::SceneTmpl::Find(build.mapID);
        number->SetText(std::to_string(ItemIndex() + 1));
        buildName->SetText(kind ? kind->name : "");
        mapName->SetText(scene ? scene->name : "");
        place->SetText(Format("({0},{1})", build.location.x, build.location.y));
        health->SetText(kind && kind->hpMax > 0 ? Format("{0:0.##}%", build.hp * 100 / float(kind->hpMax)) : "");
        btnDismantle->SetActive(GuildMgr::Instance().IsPlayerLeader());
    }

    void OnClickBtnGoToBuild() {
        const GuildBuild& build = *Item<GuildBuild>();
        CPlayerEntity* player = GameScene::CurrentPlayer();
        if (!player || GameScene::Current()->SceneMapId != build.mapID)
            return Tip::Show(StringConfig::GetValue("GuildBuildGoTip"));
        player->WalkToChosenPoint({build.location.x, 0, build.location.y});
        Enclosing<GameView>()->Close();  // the window would cover the walking player
    }

    void OnClickBtnDismantle() { GuildMgr::RemoveGuildBuild(Item<GuildBuild>()->buildID); }

    Ref<Label> number, buildName, mapName, place, health;
    Ref<Node> btnDismantle;
};

COMPONENT(GuildBuildItem, ScrollItemsViewItem) {
    FIELD(number, buildName, mapName, place, health, btnDismantle);
    HANDLER(OnClickBtnGoToBuild, OnClickBtnDismantle);
}

class GuildBuildPage : public GuildPage {
    DECLARED(GuildBuildPage);

    void Request() override {
        Manager().SendGetBuid();
        buildList->ExpectItems();
    }
    void Redraw() override { UpdateBuildInfo(); }

    void UpdateBuildInfo() {
        std::vector<GuildBuild> builds;
        for (const auto& [id, build] : Manager().GuildBuilds()) builds.push_back(build);
        buildList->SetItems(builds);
        leaderActions->SetActive(Manager().IsPlayerLeader());
    }

    void OnClickBtnCreateCJG() { Place(GuildMgr::CJGMonsterID); }
    void OnClickBtnCreateWare() { Place(GuildMgr::WareMonsterID); }
    void OnClickBtnCreateCamp() { Place(GuildMgr::CampMonsterID); }

    static void Place(int32_t typeId) {
        if (const CPlayerEntity* player = GameScene::CurrentPlayer())
            GuildMgr::CreateGuildBuild(typeId, player->Position());
    }

    Ref<CustomListView> buildList;
    Ref<Node> leaderActions;
};

COMPONENT(GuildBuildPage, GuildPage) {
    FIELD(buildList, leaderActions);
    HANDLER(OnClickBtnCreateCJG, OnClickBtnCreateWare, OnClickBtnCreateCamp);
}

}  // namespace tyrsk
