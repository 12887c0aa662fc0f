#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "gameCore/ui/GameView.h"
#include "gameCore/world/scene/mapviews/MapPicture.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine

namespace tyrsk {

namespace team {
struct NET_SIS_role_position_to_team;
}
class CPlayerEntity;
class GameScene;
class SceneMapMarktem;
class SceneMapPathDrawer;
class SceneMapTeammatesItem;
class UIAreaMask;

/// The window with the whole current map.
class SceneMapView : public GameView {
public:
    void InitSceneInfo(const config::SceneTmpl& st, GameScene* gs, int32_t homeModel);
    void SetBackground(const std::string& sceneAsset);

    /// The parameters are a position in the world.
    void AddOrUpdateMarkPoint(float pos_x, float pos_y, float pos_z);
    /// The parameters are a position on the picture.
    void ClearMarkPoint(float pos_x, float pos_y, float pos_z);
    void ClearAllMarkPoint() { markPointPosition.clear(); }

    void TryRequestTeammatesPosition();
    void UpdateTeammatesPosition(const team::NET_SIS_role_position_to_team& data);

private:
    DECLARED(SceneMapView);

    struct ReportedPosition {
        int32_t x, z;  ///< hundredths of a world unit
        int32_t mapId;
    };
    /// A position on the picture. A new mark replaces an old one with the same Key().
    struct Mark {
        int32_t x, z;
        int32_t Key() const { return x + z; }
    };

    void OnUpdate() override;
    void ShowTeammates(GameScene& scene);
    std::optional<Vec2> TeammatePosition(GameScene& scene, int32_t roleId) const;
    void ShowMarks();
    void OnBtnRpClicked() {}

    Ref<Label> mapNameText;
    Ref<Image> mapBackground;
    Ref<Box> playerShow;
    Ref<SceneMapPathDrawer> pathDrawer;
    /// The area that the picture fills.
    Ref<Box> mapArea;
    /// The frame of the window. It is as wide as the map needs. A map that is too wide for the screen is drawn smaller.
    Ref<Box> mRectT;
    std::vector<Ref<SceneMapTeammatesItem>> teammatesItem;
    std::vector<Ref<SceneMapMarktem>> markPointItem;
    Ref<UIAreaMask> redSafeAreaShow;
    Ref<Button> rpBtn;
    float refreshTeammatesPositionInterval = 1;

    const config::SceneTmpl* sceneTmplInfo = nullptr;
    int32_t shownHomeModel = 0;
    MapPicture picture;
    float mapBackgroundHeight = 0;
    float margin_w = 0;
    std::unordered_map<int32_t, ReportedPosition> teammatesPosition;
    std::vector<Mark> markPointPosition;
    std::optional<float> preRequestTime;
};

}  // namespace tyrsk
