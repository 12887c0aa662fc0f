#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>

#include "engine/scene/Component.h"
#include "gameCore/world/scene/areas/RedSafeArea.h"
#include "gameCore/world/scene/mapviews/MapPicture.h"

namespace engine {
class Label;
}

namespace tyrsk {

class CEntity;
class GameScene;
class SmallMapBackground;
class SmallMapUnitsDraw;
class UIAreaMask;

/// The map in the corner of the HUD. GameScene updates it.
class SmallMap : public Component {
public:
    // How a unit is shown. Also the index of its dot's sprite.
    static constexpr int8_t ShowTypeNone = -1;
    static constexpr int8_t ShowTypeRolePlayer = 0;
    static constexpr int8_t ShowTypeRoleFriend = 1;
    static constexpr int8_t ShowTypeRoleEnemy = 2;
    static constexpr int8_t ShowTypeRoleOther = 3;
    static constexpr int8_t ShowTypeUnitFriend = 4;
    static constexpr int8_t ShowTypeUnitNeutral = 5;
    static constexpr int8_t ShowTypeUnitEnemy = 6;
    static constexpr int8_t ShowTypeUnitElite = 7;
    static constexpr int8_t ShowTypeMonsterBoss = 8;

    /// Null without a HUD.
    static SmallMap* Instance();

    void InitSceneInfo(const config::SceneTmpl& st, GameScene* gs, int32_t homeModel);
    /// Like InitSceneInfo, but `size` is the size of the map in world units.
    void ShowMap(const config::SceneTmpl& st, Vec2 size, int32_t homeModel);

    void LookAt(CEntity* ga);
    void LookAt(const Vec3& position);
    void BegainDraw();
    void Draw(CEntity* ga);
    void Draw(int8_t showType, const Vec3& position);
    void EndDraw();
    void UpdateRedSafeAreas(std::span<const RedSafeArea> rsal);

    void SetBackground(const std::string& sceneAsset);
    void SetTitle(const std::string& sceneName);
    void SetCoordinateText(int32_t x, int32_t y);
    void OnSmallMapClicked();

private:
    DECLARED(SmallMap);

    void OnCreate() override;
    void SetSmallmapImage(SpritePtr sprite);

    Ref<Label> mapName;
    Ref<Label> coordinate;
    Ref<SmallMapBackground> Background;
    Ref<SmallMapUnitsDraw> unitsDraw;
    Ref<UIAreaMask> redSafeAreaShow;

    float s_w = 0, s_h = 0;
    const config::SceneTmpl* sceneTmplInfo = nullptr;
    int32_t shownHomeModel = 0;
    MapPicture picture;
    /// Picture units per world unit: the minimum, and the current value.
    float minZoom = 3;
    float zoomValue = minZoom;
    std::optional<int32_t> coordinate_x, coordinate_y;
};

}  // namespace tyrsk
