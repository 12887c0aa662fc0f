#include "gallery/Gallery.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/tables/Forging.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/cameras/SVRCamera.h"
#include "gameProtocal/tyrsk/dulm/Formations.h"
#include "support/game/HomeLandTest.h"
#include "support/game/ItemsTest.h"

namespace tyrsk {
namespace {

GALLERY_WITH(support::HomeLandTest, HomeBuildings) {
    World().SceneCamera->ChangeDistanceByPercent(1);
    int32_t id = 0;
    for (float x = -7; const int32_t kind : {9, 12, 2, 15, 16, 18})
        Build(Building(++id, kind * 1000 + 1, kYard + Vec3(std::exchange(x, x + 2.8f), 0, 2)));
    for (float x = -7; const int32_t kind : {4, 5, 6, 7, 8, 10, 11, 17})
        Build(Building(++id, kind * 1000 + 1, kYard + Vec3(std::exchange(x, x + 2), 0, -1.25f)));
    for (int32_t grade = 1; grade <= 5; ++grade) {
        auto field = Building(++id, kField + grade - 1, kYard + Vec3(float(grade) * 1.5f - 7, 0, -3.25f));
        field.produceId = 301 + grade % 4;
        const double left = config::Forging::Find(field.produceId)->needTime * (1.1 - 0.2 * grade);
        field.startTime = field.endTime =
            ServerTime::GetServFormatTime(ServerTime::Instance().GetServerTime().AddSeconds(left));
        Build(field);
    }
    Build(Building(++id, 13001, kYard + Vec3(2.75f, 0, -3.25f)));
    Build(Building(++id, 14001, kYard + Vec3(5.5f, 0, -3.25f)));
    Click("btnSwitchMode");
    Find("catalogue")->SetActive(false);
    FinishLoading();
    Advance(0.5f);
}

GALLERY_WITH(support::HomeLandTest, BuildMode) {
    Build(Building(1, kFurnace, kYard + Vec3(-2, 0, 1.5f)));
    Click("btnSwitchMode");
    Step();
    Drag("灵田", OnScreen(kYard + Vec3(-5, 0, 0)));
    DragBy("extend", {170, 170});
    FinishLoading();
    Picture("batch");
    Click("btnCancel");
    Click(OnScreen(kYard + Vec3(-2, 0, 1.5f)));
    FinishLoading();
}

GALLERY_WITH(support::ItemsTest, Planting) {
    for (int32_t i = 0; i < 5; ++i) SpawnMonster(2340 + i, kStart + Vec3(float(i) * 1.5f - 5.25f, 0, 1.75f));
    for (int32_t i = 0; i < 2; ++i) SpawnMonster(2350 + i, kStart + Vec3(float(i) * 2 + 2.75f, 0, 1.75f));
    for (const int32_t seed : {11801, 11802, 11803}) Gain(seed, 10);
    Click("btnSwitchMode");
    Step();
    Drag("灵谷种子", OnScreen(kStart + Vec3(2, 0, 0)));
    FinishLoading();
}

GALLERY_WITH(support::WorldTest, SpellMatrixView) {
    OpenView("SpellMatrixView");
    Picture("empty");
    Receive(dulm::S2C_InitZhenFa{{{1, 2350, kWilds, 12, 16}, {2, 2351, kVillage, 24, 9, 0, 2}}});
    Step();
}

}  // namespace
}  // namespace tyrsk
