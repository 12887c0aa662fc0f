/*
 * Runs the small map: chooses a zoom for the map, moves the visible part of the picture to a
 * position, and draws dots for units above it. World x and z times zoomValue give picture units,
 * and the background, the dots and the red safe areas share this factor. LookAt must come before
 * Draw and UpdateRedSafeAreas, because both place things relative to the part that is visible at
 * that time. Draw calls belong between BegainDraw and EndDraw.
 */
#include "gameCore/world/scene/mapviews/SmallMap.h"

#include <fmt/format.h>

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "gameBase/tools/SceneInstance.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/areas/UIAreaMask.h"
#include "gameCore/world/scene/mapviews/SmallMapGraphics.h"

namespace tyrsk {
namespace {

constexpr float kMaxPictureSide = 2048;
/// In world units. A click on the small map opens the map window only if the map is wider and higher than this.
constexpr Vec2 kTooSmallToView{15, 10};
/// The rotation of every dot, in degrees. A sprite with a top must therefore be upside down in its atlas.
constexpr float kDotRotation = 180;
constexpr float kTipSeconds = 3;

}  // namespace

COMPONENT(SmallMap, Component) {
    FIELD(mapName, coordinate, Background, unitsDraw, minZoom);
    OPTIONAL(redSafeAreaShow);
    HANDLER(OnSmallMapClicked);
}

SmallMap* SmallMap::Instance() {
    return SceneInstance<SmallMap>::Get();
}

void SmallMap::OnCreate() {
    // The first instance stays registered. A second one removes its own node and does not replace
    // the first.
    if (Instance()) {
        Logger::Error("{0} is Singleton!", "SmallMap");
        return GetNode()->Destroy();
    }
    SceneInstance<SmallMap>::Set(this);
}

void SmallMap::InitSceneInfo(const config::SceneTmpl& st, GameScene* gs, int32_t homeModel) {
    const std::vector<float>& area = st.sceneArea;
    const bool fromRecord = GAMECFG::Instance().enable3DMode && area.size() >= 4;
    // The record holds the lower x and z, then the upper x and z. {10, 20, 110.5, 80} gives 100 by
    // 60, because the fraction is cut off. Without 3D mode, or with fewer than four values, the
    // size comes from the scene.
    ShowMap(st, fromRecord ? glm::trunc(Vec2(area[2] - area[0], area[3] - area[1])) : gs->SceneArea.Size(), homeModel);
}

void SmallMap::ShowMap(const config::SceneTmpl& st, Vec2 size, int32_t homeModel) {
    if (&st == sceneTmplInfo && homeModel == shownHomeModel) return;
    sceneTmplInfo = &st;
    shownHomeModel = homeModel;
    s_w = std::max(size.x, 1.0f);
    s_h = std::max(size.y, 1.0f);

    SetActive(true);
    // The zoom depends on the size of the view, so the layout must be up to date before the size
    // is read.
    Background->GetBox()->LayOutNow();
    const Vec2 viewSize = Background->LocalRect().Size();
    // The largest ratio wins, so the picture covers the view in both directions. With a view of
    // 200 by 200, a map of 50 by 100 and a minimum of 3, the candidates are 3, 4 and 2. The zoom
    // is 4, and the picture becomes 200 by 400.
    zoomValue = std::max({minZoom, viewSize.x / s_w, viewSize.y / s_h});
    Background->SetBackgroundSize(s_w * zoomValue, s_h * zoomValue);
    SetBackground(MapPicture::NameOf(st, homeModel));
    SetTitle(st.name);
    if (redSafeAreaShow) redSafeAreaShow->Clear();
}

void SmallMap::SetBackground(const std::string& sceneAsset) {
    picture.Load(sceneAsset, [this](SpritePtr sprite) { SetSmallmapImage(std::move(sprite)); });
}

void SmallMap::SetSmallmapImage(SpritePtr sprite) {
    // The longer side counts, multiplied by the density: 1024 at density 2 gives 2048 and still
    // passes. A larger sprite is replaced by null, and the background then draws nothing instead
    // of keeping the picture of the previous map.
    if (sprite && std::max(sprite->Size().x, sprite->Size().y) * sprite->Density() > kMaxPictureSide) {
        Logger::Error("以限制小地图尺寸必须小于2048!");
        sprite = nullptr;
    }
    Background->SetBackgroundSprite(sprite);
}

void SmallMap::SetTitle(const std::string& sceneName) {
    mapName->SetText(sceneName);
}

void SmallMap::SetCoordinateText(int32_t x, int32_t y) {
    // Skips the formatting while the numbers stay the same. Both stored values start empty, so the
    // first call sets the text even for 0,0.
    if (coordinate_x == x && coordinate_y == y) return;
    coordinate_x = x;
    coordinate_y = y;
    coordinate->SetText(fmt::format("{},{}", x, y));
}

void SmallMap::LookAt(CEntity* ga) {
    LookAt(ga->Position());
}

void SmallMap::LookAt(const Vec3& position) {
    SetCoordinateText(ToInt(position.x), ToInt(position.z));
    Background->SetShowLocation(Vec2(position.x, position.z) * zoomValue);
}

void SmallMap::BegainDraw() {
    unitsDraw->BegainDraw();
}

void SmallMap::Draw(CEntity* ga) {
    Draw(ga->GetShowTypeInSmallMap(), ga->Position());
}

void SmallMap::Draw(int8_t showType, const Vec3& position) {
    const Rect& window = Background->ShowArea();
    const Vec2 p = Vec2(position.x, position.z) * zoomValue - window.Min();
    // At zoom 4, x = 30 is at 120 on the picture, and with a window that starts at 100 the dot is
    // at 20. Only the centre of the dot is tested, so a dot close to the edge can stick out.
    if (p.x > 0 && p.x < window.width && p.y > 0 && p.y < window.height) unitsDraw->Draw(showType, p, kDotRotation);
}

void SmallMap::EndDraw() {
    unitsDraw->EndDraw();
}

void SmallMap::UpdateRedSafeAreas(std::span<const RedSafeArea> rsal) {
    if (redSafeAreaShow) redSafeAreaShow->Show(rsal, zoomValue, Background->ShowArea().Min());
}

void SmallMap::OnSmallMapClicked() {
    // There is no map to open before the first ShowMap.
    if (!sceneTmplInfo) return;
    if (sceneTmplInfo->disableOpenMapView > 0) {
        Tip::Show("此场景禁止查看地图", kTipSeconds);
    } else if (s_w > kTooSmallToView.x && s_h > kTooSmallToView.y) {
        GameUI::Open("SceneMapView");
    } else {
        Tip::Show("此场景无法查看地图!", kTipSeconds);
    }
}

}  // namespace tyrsk
