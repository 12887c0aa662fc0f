#include "gallery/Gallery.h"
#include "gameCore/world/scene/mapviews/SceneMapView.h"
#include "gameProtocal/tyrsk/map/Map.h"
#include "support/game/WorldTest.h"

namespace tyrsk {
namespace {

struct MapGallery : support::WorldTest {
    void Visit(int32_t mapId, const Vec3& at) {
        EnterMap(mapId, at);
        FinishLoading();
        Advance(0.5f);
    }
    void Open(const char* button, const char* view) {
        Click(button);
        WaitFor(view);
        Advance(0.5f);
    }
};

GALLERY_WITH(MapGallery, Maps) {
    Visit(kWilds, {26.25f, 0, 15.25f});
    Picture("wilds");
    Visit(1003, {10.25f, 0, 7.75f});
    Picture("island");
    Visit(kVillage, {20.25f, 0, 15.25f});
}

GALLERY_WITH(MapGallery, SceneMapView) {
    Visit(kWilds, {12.25f, 0, 16.25f});
    SpawnMonster(kElder, {11, 0, 16});
    SpawnMonster(kWolf, {15, 0, 14});
    Receive(map::NET_S2C_sync_map_trigger{{{.boxPos{3.6f, 0, 15}, .boxSize{1, 1, 1}, .dw_map_id = kVillage}}});
    GameUI::Loaded<SceneMapView>()->AddOrUpdateMarkPoint(18, 0, 22);
    Open("btnSmallMap", "SceneMapView");
    Me().TryStartMoveTo({41, 0, 8}, 0.01f);
    Advance(0.5f);
    Picture("walking");

    Receive(map::NET_S2C_tvt_map_center_pos{.fPosX = 20, .fPosZ = 15, .fRadius = 7});
    Me().TryStartMoveTo({14, 0, 16}, 0.01f);
    Advance(0.5f);
    Picture("circle");
    Click("SceneMapView/btnClose");
    Advance(0.5f);
}

GALLERY_WITH(MapGallery, WorldMapView) {
    Open("btnSmallMap", "SceneMapView");
    Open("世界地图", "WorldMapView");
    Picture("world");
    Open("btnWilds", "SceneInfoView");
}

}  // namespace
}  // namespace tyrsk
