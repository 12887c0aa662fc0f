/*
 * Places captioned markers on the map picture, for teammates and for marked points. Each SetData
 * either hides the marker or passes a picture position to ShowAt, which also stores it.
 * DeletePoint later uses the stored position to tell the SceneMapView which mark to remove.
 */
#include "gameCore/world/scene/mapviews/SceneMapMarkers.h"

#include "engine/scene/Declare.h"
#include "engine/text/RichText.h"
#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/world/scene/mapviews/SceneMapView.h"

namespace tyrsk {

COMPONENT(SceneMapMarker, Component) {
    OPTIONAL(mText);
}

COMPONENT(SceneMapTeammatesItem, SceneMapMarker) {}

COMPONENT(SceneMapMarktem, SceneMapMarker) {
    HANDLER(DeletePoint);
}

void SceneMapMarker::ShowAt(Vec2 point, const std::string& caption) {
    position = point;
    SetActive(true);
    Box::Of(GetNode())->SetAnchoredPosition(point);
    if (mText) mText->SetText(caption);
}

void SceneMapTeammatesItem::SetData(int32_t tuid, float x, float z) {
    if (tuid == 0) return SetActive(false);
    const std::string* name = DataPool::Instance().RequestRoleName(tuid);
    // The caption is empty while the pool returns no name. The view calls this in its updates, so
    // a later name still appears.
    ShowAt({x, z}, name ? AsWritten(*name) : "");
}

void SceneMapMarktem::SetData(int32_t idx, float x, float z, const std::string& name) {
    if (idx < 0) return SetActive(false);
    ShowAt({x, z}, name);
}

void SceneMapMarktem::DeletePoint() {
    // The picture's y axis carries world z, so position.y goes into the z parameter.
    if (auto* view = GetNode()->FindInParents<SceneMapView>()) view->ClearMarkPoint(position.x, 0, position.y);
}

}  // namespace tyrsk
