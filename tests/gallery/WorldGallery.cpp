/*
 * Fills one scene with monsters, ground items, a herb and floating texts, so that their looks can
 * be compared in a single picture.
 */
#include "gallery/Gallery.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/world/scene/texts/GameSceneText.h"
#include "gameProtocal/tyrsk/GroundItems.h"
#include "support/core/Tables.h"
#include "support/game/WorldTest.h"

namespace {

using namespace tyrsk;

GALLERY_WITH(support::WorldTest, UnitsAndLoot) {
    // Record 1 is added before the first ground items arrive, since those refer to it.
    support::AddRecords<config::ItemTmpl>(R"({"id": 1, "name": "锦囊", "modeId": 2})");
    for (int i = 0; i < 4; ++i) {
        // Spreads four units 1.6 apart, at x = -3.9, -2.3, -0.7 and 0.9; the second row is derived
        // from the same x but drawn closer together.
        const float x = float(i) * 1.6f - 3.9f;
        SpawnMonster(kWolf + i, kStart + Vec3(x, 0, -1.6f));
        SpawnMonster(kElder + i, kStart + Vec3(x * 0.8f - 1.5f, 0, 0.9f));
        Receive(NET_SIS_synchronize_item{i + 1, -1, -1, 1, 1, kStart.x + 3.2f + float(i) * 0.8f, kStart.z + 0.3f,
                                         uint8_t(i)});
    }
    for (int i = 0; const int32_t item : {10001, 10102, 10105, 9000002}) {
        // Numbers start at 10 and so stay clear of 1 to 4, used for the items above.
        Receive(NET_SIS_synchronize_item{10 + i, -1, -1, item, 1, kStart.x + 2.2f + float(i) * 0.8f, kStart.z - 1.4f});
        ++i;
    }
    SpawnMonster(kHerb, kStart + Vec3(-5, 0, -0.8f));
    FinishLoading();
    // Texts are placed in screen coordinates, so the world position is converted first. The second
    // text is shifted by 36 to keep the two apart.
    const Vec2 head = OnScreen(kStart + Vec3(2.4f, 0, 0.5f));
    GameSceneTextPool::Instance()->ShowText(head.x, head.y, "灵气护体");
    GameSceneTextPool::Instance()->ShowSkillText(head.x, head.y - 36, "御剑术");
    Step();
}

}  // namespace
