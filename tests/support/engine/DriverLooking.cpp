#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/scene/Scene.h"
#include "engine/text/StyledText.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRoot.h"
#include "support/core/TestPaths.h"
#include "support/engine/Driver.h"

namespace support {

using namespace engine;

namespace {

constexpr size_t kLongestDescription = 6000;

void CollectShown(Node* node, std::vector<Node*>& shown) {
    if (!node->IsActiveInHierarchy()) return;
    shown.push_back(node);
    for (Node* child : node->Children()) CollectShown(child, shown);
}

/// Returns `top` and all active nodes below it, in the order of the node tree. If `top` is null, returns all active
/// nodes.
std::vector<Node*> ShownNodes(Node* top = nullptr) {
    std::vector<Node*> shown;
    if (top) {
        CollectShown(top, shown);
        return shown;
    }
    for (const Scene* scene : {&Scene::Current(), &Scene::Lasting()}) {
        for (Node* root : scene->Roots()) CollectShown(root, shown);
    }
    return shown;
}

/// Returns the text of a label or of a text in the world, or an empty text for other nodes.
std::string ShownText(const Node* node) {
    const StyledText* text = node->Get<StyledText>();
    return text && dynamic_cast<const Component*>(text)->IsLive() ? text->PlainText() : "";
}

void Match(Node* scope, std::string_view query, std::vector<Node*>& found) {
    for (Node* node : ShownNodes(scope)) {
        if (node == scope) continue;
        const std::string text = ShownText(node);
        const std::string& name = node->Name();
        if (name == query || (!text.empty() && text == query)) {
            if (std::ranges::find(found, node) == found.end()) found.push_back(node);
        } else if (query.starts_with(name + "/")) {
            Match(node, query.substr(name.size() + 1), found);
        }
    }
}

/// Lists the nodes that a query can name. Omits nodes that only group others.
void Describe(const Node* node, int depth, std::string& out) {
    if (!node->IsActiveInHierarchy() || out.size() > kLongestDescription) return;
    const std::string text = ShownText(node);
    const Control* control = node->Get<Control>();
    const Node* parent = node->Parent();
    const bool listed = !text.empty() || control || !parent || parent->Get<Canvas>() || node->Get<ClickHandler>();
    if (listed) {
        out += std::string(static_cast<size_t>(depth) * 2, ' ') + node->Name();
        if (!text.empty()) out += " \"" + text + "\"";
        out += control && !control->IsInteractable() ? " (disabled)\n" : "\n";
    }
    for (const Node* child : node->Children()) Describe(child, depth + listed, out);
}

}  // namespace

void Driver::Settle() {
    runtime.MakeCurrent();
    UiRoot::Instance().LayOut();
}

std::vector<Node*> Driver::FindAll(const Target& target) {
    Settle();
    std::vector<Node*> found;
    if (target.node && target.node->IsActiveInHierarchy()) found.push_back(target.node.Get());
    if (!target.query.empty()) Match(nullptr, target.query, found);
    return found;
}

Node* Driver::Find(const Target& target) {
    const std::vector<Node*> found = FindAll(target);
    if (found.empty()) Fail(target.where, target.ToString() + " is not shown");
    return found.front();
}

bool Driver::SeesText(std::string_view fragment) {
    Settle();
    return std::ranges::any_of(ShownNodes(),
                               [&](Node* node) { return ShownText(node).find(fragment) != std::string::npos; });
}

std::string Driver::TextOf(const Target& target) {
    std::string joined;
    for (const Node* node : ShownNodes(Find(target))) {
        const std::string text = ShownText(node);
        if (!text.empty()) joined += (joined.empty() ? "" : "|") + text;
    }
    return joined;
}

Vec2 Driver::PointOf(const Target& target) {
    if (target.point) return *target.point;
    const Node* node = Find(target);
    if (const Box* box = Box::Of(node)) return box->ScreenRect().Center();
    if (!Camera::Main()) Fail(target.where, node->Path() + " has no box, and there is no camera");
    return Vec2(Camera::Main()->WorldToScreenPoint(node->Position()));
}

std::vector<std::string> Driver::OverflowingLabels() {
    Settle();
    std::vector<std::string> faults;
    for (const Node* node : ShownNodes()) {
        const Label* label = node->Get<Label>();
        if (!label || !label->IsLive() || !label->Overflows()) continue;
        const Rect box = label->GetBox()->ContentRect();
        faults.push_back(Format("{0}: \"{1}\" needs {2:F0} x {3:F0} and has {4:F0} x {5:F0}", node->Path(),
                                label->PlainText(), label->PreferredWidth(),
                                label->PreferredHeight(TextLayout::kUnbounded), box.width, box.height));
    }
    return faults;
}

std::string Driver::DescribeScreen() {
    runtime.MakeCurrent();
    std::string description;
    for (const Canvas* canvas : UiRoot::Instance().Canvases()) {
        if (!canvas->Outer()) Describe(canvas->GetNode(), 1, description);
    }
    return description.size() > kLongestDescription ? description + "  …\n" : description;
}

std::string Driver::SavePicture(const std::string& name) {
    Settle();
    const std::string path = SourcePath("build/gallery/" + name + ".png");
    Display::Instance().SaveScreenshot(path);
    return path;
}

}  // namespace support
