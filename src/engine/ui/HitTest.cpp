#include "engine/ui/HitTest.h"

#include <algorithm>
#include <ranges>

#include "engine/ui/Graphic.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/UiRoot.h"

namespace engine {
namespace {

bool HandlesPointer(const Component* component) {
    return dynamic_cast<const PressHandler*>(component) || dynamic_cast<const ClickHandler*>(component) ||
           dynamic_cast<const HoverHandler*>(component) || dynamic_cast<const DragHandler*>(component) ||
           dynamic_cast<const WheelHandler*>(component);
}

/// Searches the tree in reverse drawing order.
class Search {
public:
    /// Adds all hits to `all`. If `all` is null, the search ends at the first hit.
    Search(Vec2 screenPoint, std::vector<Node*>* all) : point(Canvas::ScreenToWorld(screenPoint)), all(all) {}

    Node* Run() {
        for (Canvas* canvas : UiRoot::Instance().Canvases() | std::views::reverse) {
            if (Visit(canvas->GetNode(), canvas)) break;
        }
        return found;
    }

private:
    /// Returns true when the search is finished.
    bool Visit(Node* node, const Canvas* canvas) {
        // The interface ignores depth, so convert the point to the node's space in two dimensions.
        const Mat4 world = node->WorldMatrix();
        const float area = world[0].x * world[1].y - world[0].y * world[1].x;
        if (area == 0) return false;
        const Vec2 d{point.x - world[3].x, point.y - world[3].y};
        const Vec2 local{(d.x * world[1].y - d.y * world[1].x) / area, (d.y * world[0].x - d.x * world[0].y) / area};

        if (!Admits(node, canvas, local)) return false;
        for (int i = node->ChildCount(); i-- > 0;) {
            Node* child = node->Child(i);
            if (child->IsActiveInHierarchy() && Visit(child, canvas)) return true;
        }
        if (!IsHit(node, local)) return false;
        found = node;
        if (all) all->push_back(node);
        return !all;
    }

    static bool Admits(const Node* node, const Canvas* canvas, Vec2 local) {
        for (Component* component : node->Components()) {
            if (!component->IsLive() || component == canvas || typeid(*component) == typeid(Box)) continue;
            if (typeid(*component) == typeid(Canvas)) return false;  // Run searches each canvas separately
            const auto* part = dynamic_cast<const BoxPart*>(component);
            if (part && !part->AdmitsPointer(local)) return false;
        }
        return true;
    }

    static bool IsHit(const Node* node, Vec2 local) {
        const Box* box = Box::Of(node);
        const bool inBox = box && box->LocalRect().Contains(local);
        bool hasShape = false;
        bool handles = false;
        for (Component* component : node->Components()) {
            if (!component->IsLive() || component == box) continue;
            const auto* graphic = dynamic_cast<const Graphic*>(component);
            if (graphic && graphic->IsHitTarget()) {
                if (graphic->Covers(local)) return true;
                hasShape = true;
            }
            handles = handles || (inBox && HandlesPointer(component));
        }
        return handles && !hasShape;
    }

    Vec2 point;
    std::vector<Node*>* all;
    Node* found = nullptr;
};

/// Returns a key that increases in drawing order: the index of the canvas, then the sibling indices from the root down.
std::vector<int64_t> DrawingOrder(const Node* node) {
    const std::vector<Canvas*>& canvases = UiRoot::Instance().Canvases();
    std::vector<int64_t> order;
    for (const Node* place = node; place->Parent(); place = place->Parent()) order.push_back(place->SiblingIndex());
    order.push_back(std::ranges::find(canvases, node->FindInParents<Canvas>()) - canvases.begin());
    std::ranges::reverse(order);
    return order;
}

}  // namespace

Node* HitTest(Vec2 screenPoint) {
    return Search(screenPoint, nullptr).Run();
}

void HitTestAll(Vec2 screenPoint, std::vector<Node*>& hits) {
    hits.clear();
    Search(screenPoint, &hits).Run();
}

bool LiesAbove(const Node* upper, const Node* lower) {
    return DrawingOrder(upper) > DrawingOrder(lower);
}

}  // namespace engine
