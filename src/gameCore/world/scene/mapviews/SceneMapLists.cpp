// The lists next to the picture in the map window. A tap on a row sends the player to that NPC or exit.

#include <algorithm>

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {

class SceneMapNpcList : public Component {
    DECLARED(SceneMapNpcList);

    void OnEnable() override {
        std::vector<int32_t> npcListData;
        const GameScene* scene = GameScene::Current();
        listed = scene ? scene->npcUnits.size() : 0;
        if (scene) {
            for (const Ref<CEntity>& npc : scene->npcUnits) {
                if (!npc || !npc->monsterTmpl || std::ranges::count(npcListData, npc->monsterTmpl->id) > 0) continue;
                npcListData.push_back(npc->monsterTmpl->id);
            }
        }
        mListView->SetItems(npcListData);
    }
    /// Updates the list, because the server may announce NPCs long after the map has loaded.
    void OnUpdate() override {
        if (const GameScene* scene = GameScene::Current(); scene && scene->npcUnits.size() != listed) OnEnable();
    }

    Ref<CustomListView> mListView;
    size_t listed = 0;
};

class SceneMapNpcListItem : public ScrollItemsViewItem {
    DECLARED(SceneMapNpcListItem);

    void OnItemSourceChanged() override {
        const config::MonsterTmpl* npc = config::MonsterTmpl::Find(*Item<int32_t>());
        itemName->SetText(npc ? npc->name : "");
    }
    void OnClicked() {
        constexpr float kStopDistance = 0.8f;
        CPlayerEntity* player = GameScene::CurrentPlayer();
        if (player) player->TryStartFindMoveToNpc(*Item<int32_t>(), 0, kStopDistance, false);
    }

    Ref<Label> itemName;
};

class SceneMapTransportList : public Component {
    DECLARED(SceneMapTransportList);

    void OnEnable() override {
        const GameScene* scene = GameScene::Current();
        mListView->SetItems(scene ? scene->connectList : std::vector<GameMapConnect>());
    }
    void OnUpdate() override {
        const GameScene* scene = GameScene::Current();
        if (scene && int(scene->connectList.size()) != mListView->ItemsCount()) OnEnable();
    }

    Ref<CustomListView> mListView;
};

class SceneMapTransportListItem : public ScrollItemsViewItem {
    DECLARED(SceneMapTransportListItem);

    void OnItemSourceChanged() override {
        const config::SceneTmpl* destination = config::SceneTmpl::Find(Item<GameMapConnect>()->dst_map_id);
        itemName->SetText(destination ? destination->name : "");
    }
    void OnClicked() {
        const Vec2 exit = Item<GameMapConnect>()->areaRect.Center();
        if (CPlayerEntity* player = GameScene::CurrentPlayer()) player->WalkToChosenPoint({exit.x, 0, exit.y});
    }

    Ref<Label> itemName;
};

COMPONENT(SceneMapNpcList, Component) {
    FIELD(mListView);
}

COMPONENT(SceneMapNpcListItem, ScrollItemsViewItem) {
    FIELD(itemName);
    HANDLER(OnClicked);
}

COMPONENT(SceneMapTransportList, Component) {
    FIELD(mListView);
}

COMPONENT(SceneMapTransportListItem, ScrollItemsViewItem) {
    FIELD(itemName);
    HANDLER(OnClicked);
}

}  // namespace tyrsk
