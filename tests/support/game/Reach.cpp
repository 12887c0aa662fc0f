#include "support/game/Reach.h"

#include "engine/render/Screen.h"
#include "engine/ui/Box.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/UiRoot.h"

namespace support {

using namespace engine;

namespace {

void CollectControls(Node* node, std::vector<Node*>& controls) {
    if (!node->IsActiveInHierarchy()) return;
    const bool answers = node->Get<PressHandler>() || node->Get<ClickHandler>() || node->Get<DragHandler>();
    if (answers && Box::Of(node)) controls.push_back(node);
    for (Node* child : node->Children()) CollectControls(child, controls);
}

}  // namespace

std::vector<Node*> ShownControls() {
    std::vector<Node*> controls;
    for (const Canvas* canvas : UiRoot::Instance().Canvases()) {
        if (!canvas->Outer()) CollectControls(canvas->GetNode(), controls);
    }
    return controls;
}

bool Reaches(Node* node, Vec2 point) {
    if (!Rect::FromMinMax({0, 0}, Screen::Size()).Contains(point)) return false;
    Node* hit = HitTest(point);
    if (!hit) return false;
    const Control* control = hit->FindInParents<Control>();
    return hit->IsWithin(node) || (control && node->IsWithin(control->GetNode()));
}

std::optional<Vec2> ReachablePoint(Driver& player, const std::string& query) {
    for (Node* node : player.FindAll(query)) {
        if (!Box::Of(node)) continue;
        if (const Vec2 point = player.PointOf(node); Reaches(node, point)) return point;
    }
    return std::nullopt;
}

bool TryClick(Driver& player, const std::string& query) {
    const std::optional<Vec2> point = ReachablePoint(player, query);
    if (point) player.Click(*point);
    return point.has_value();
}

}  // namespace support
