/*
 * Runs the map window: fits it to the current map, then places the player, the path, the teammates
 * and the marks on the picture in each update. InitSceneInfo sets the scale on pathDrawer, whose
 * OnPicture converts the world positions here, so it must run before marks are added. A teammate's
 * position comes from the unit in the scene if there is one, otherwise from the reports that
 * UpdateTeammatesPosition stores. Marks are kept in picture units and not in world units.
 */
#include "gameCore/world/scene/mapviews/SceneMapView.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Box.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/data/regions/MapOrderRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/TeamRegion.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/areas/UIAreaMask.h"
#include "gameCore/world/scene/mapviews/SceneMapMarkers.h"
#include "gameCore/world/scene/mapviews/SceneMapPathDrawer.h"
#include "gameProtocal/tyrsk/team/Membership.h"
#include "gameProtocal/tyrsk/team/TeamList.h"

namespace tyrsk {
namespace {

constexpr float kHundredths = 100;
/// Leaves some space on both sides of the window.
constexpr float kWidestWindow = Canvas::kReferenceSize.x - 40;

}  // namespace

COMPONENT(SceneMapView, GameView) {
    FIELD(mapBackground, mapArea, playerShow, pathDrawer, mRectT, teammatesItem, markPointItem,
          refreshTeammatesPositionInterval);
    OPTIONAL(mapNameText, redSafeAreaShow, rpBtn);
    HANDLER(OnBtnRpClicked);
}

void SceneMapView::InitSceneInfo(const config::SceneTmpl& st, GameScene* gs, int32_t homeModel) {
    // Comes before the early return, so marks are dropped even if the same map is shown again.
    // Marks made at the old scale would be in the wrong place after a change of scale.
    ClearAllMarkPoint();
    if (&st == sceneTmplInfo && homeModel == shownHomeModel) return;
    // Only the first call measures the height and the margin, because the lines below resize both
    // boxes. A later measurement would take the size of the previous map as the limit. The layout
    // must be done first for the sizes to be valid.
    if (!sceneTmplInfo) {
        mRectT->LayOutNow();
        mapBackgroundHeight = mapArea->Height();
        margin_w = mRectT->Width() - mapArea->Width();
    }
    sceneTmplInfo = &st;
    shownHomeModel = homeModel;
    if (mapNameText) mapNameText->SetText(st.name);

    // At least 1 on each side, so that the divisions below cannot divide by 0.
    const Vec2 size = glm::max(gs->SceneArea.Size(), 1.0f);
    // The smaller ratio wins, so the map fits both ways. With a height of 600, a free width of
    // 1200 and a map of 300 by 100, the ratios are 6 and 4. The scale is 4, and the picture
    // becomes 1200 by 400.
    const float scale = std::min(mapBackgroundHeight / size.y, (kWidestWindow - margin_w) / size.x);
    pathDrawer->coordinateScale = scale;
    mRectT->SetWidth(size.x * scale + margin_w);
    mapArea->SetHeight(size.y * scale);
    SetBackground(MapPicture::NameOf(st, homeModel));
    if (redSafeAreaShow) redSafeAreaShow->Clear();
    if (rpBtn) rpBtn->SetInteractable(st.disableUseRp == 0);
}

void SceneMapView::SetBackground(const std::string& sceneAsset) {
    picture.Load(sceneAsset, [this](SpritePtr sprite) { mapBackground->SetSprite(sprite); });
}

void SceneMapView::OnUpdate() {
    GameScene* scene = GameScene::Current();
    if (!scene) return SetActive(false);
    CPlayerEntity* player = scene->playerActor.Get();
    // ShowTeammates relies on this return, because TeammatePosition reads the player's uid without
    // a check of its own.
    if (!player) return;

    playerShow->SetAnchoredPosition(pathDrawer->OnPicture(player->Position()));
    pathDrawer->UpdateShow(player);
    pathDrawer->UpdateMouseCoordinateText();
    if (Cache<RoleRegion>().playerTeamId() != 0) TryRequestTeammatesPosition();
    ShowTeammates(*scene);
    ShowMarks();
    if (redSafeAreaShow) redSafeAreaShow->Show(scene->redSafeAreaList, pathDrawer->coordinateScale);
}

void SceneMapView::TryRequestTeammatesPosition() {
    // The first request goes out at once, since preRequestTime is still empty. With an interval of
    // 1, a request at 10.0 blocks others until 11.0.
    if (preRequestTime && Time::Real() - *preRequestTime < refreshTeammatesPositionInterval) return;
    preRequestTime = Time::Real();
    NetManager::Send(team::NET_SIC_role_position_to_team{});
}

void SceneMapView::UpdateTeammatesPosition(const team::NET_SIS_role_position_to_team& data) {
    for (const team::SRolePos& role : data.sInfo) {
        // A coordinate of 12.5 is stored as 1250, and TeammatePosition divides it by 100 again. A
        // new report replaces the old one of the same role. Nothing here removes reports, so
        // TeammatePosition checks the map and the online state before it uses one.
        teammatesPosition[role.dw_role_id] = {ToInt(role.fX * kHundredths), ToInt(role.fZ * kHundredths),
                                              role.dw_map_id};
    }
}

void SceneMapView::ShowTeammates(GameScene& scene) {
    const std::vector<int32_t>& members = Cache<TeamRegion>().TeamMembers();
    // Goes through the markers and not the members, so surplus markers are hidden and surplus
    // members are not shown. Marker i belongs to member i, so a member without a position leaves a
    // hidden marker and the others do not move up.
    for (size_t i = 0; i < teammatesItem.size(); ++i) {
        const std::optional<Vec2> point = i < members.size() ? TeammatePosition(scene, members[i]) : std::nullopt;
        if (point) {
            teammatesItem[i]->SetData(members[i], point->x, point->y);
        } else {
            teammatesItem[i]->SetData(0, 0, 0);
        }
    }
}

std::optional<Vec2> SceneMapView::TeammatePosition(GameScene& scene, int32_t roleId) const {
    if (roleId == 0 || roleId == scene.playerActor->uid) return std::nullopt;
    // A unit in the scene has a current position, so it takes precedence over a report, which may
    // be as old as the request interval or older.
    if (const CEntity* unit = scene.GetUnit(roleId)) return pathDrawer->OnPicture(unit->Position());

    const auto reported = teammatesPosition.find(roleId);
    const auto detail = Cache<TeamRegion>().TeamMembersDetail.find(roleId);
    if (reported == teammatesPosition.end() || reported->second.mapId != Cache<MapOrderRegion>().PlayerMapId())
        return std::nullopt;
    if (detail == Cache<TeamRegion>().TeamMembersDetail.end() || !detail->second->b_online) return std::nullopt;
    return pathDrawer->OnPicture(Vec3(reported->second.x, 0, reported->second.z) / kHundredths);
}

void SceneMapView::AddOrUpdateMarkPoint(float pos_x, float pos_y, float pos_z) {
    const Vec2 point = pathDrawer->OnPicture({pos_x, pos_y, pos_z});
    const Mark mark{ToInt(point.x), ToInt(point.y)};
    const auto same = std::ranges::find(markPointPosition, mark.Key(), &Mark::Key);
    if (same != markPointPosition.end()) {
        *same = mark;
    } else {
        markPointPosition.push_back(mark);
    }
}

void SceneMapView::ClearMarkPoint(float pos_x, float, float pos_z) {
    // ShowMarks gives the markers the whole numbers stored in the marks, and DeletePoint sends the
    // same numbers back. The key computed here therefore equals that of the shown mark. Nothing
    // happens if no mark has this key.
    std::erase_if(markPointPosition, [&](const Mark& mark) { return mark.Key() == ToInt(pos_x) + ToInt(pos_z); });
}

void SceneMapView::ShowMarks() {
    for (int32_t i = 0; i < std::ssize(markPointItem); ++i) {
        if (i < std::ssize(markPointPosition)) {
            const Vec2 point(markPointPosition[i].x, markPointPosition[i].z);
            // The caption carries the index, so the first mark is number 0, and later marks are
            // renumbered when an earlier one is removed. Marks beyond the number of markers are
            // kept but not shown.
            markPointItem[i]->SetData(i, point.x, point.y, Format("标点{0}", i));
        } else {
            markPointItem[i]->SetData(-1, 0, 0, "");
        }
    }
}

}  // namespace tyrsk
