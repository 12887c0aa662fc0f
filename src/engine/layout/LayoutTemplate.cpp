#include "engine/layout/LayoutTemplate.h"

#include "engine/layout/LayoutBuilder.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/layout/Markup.h"
#include "engine/scene/Scene.h"

namespace engine {
namespace {

std::string Stem(std::string_view path) {
    const std::string_view name = path.substr(path.rfind('/') + 1);
    return std::string(name.substr(0, name.rfind('.')));
}

}  // namespace

LayoutTemplate::LayoutTemplate(std::string file, std::string_view xml) : file(std::move(file)) {
    Markup root = Markup::Parse(this->file, xml);
    root.Erase("archive");  // only the packer uses this
    if (!root.Find("name")) root.Set({"name", Stem(this->file), root.origin});
    name = root.Value("name");
    source = std::make_shared<const Markup>(std::move(root));
}

void LayoutTemplate::Prepare() const {
    LayoutLibrary::Instance().Expanded(source);
}

Node* LayoutTemplate::Instantiate(Node* parent) const {
    Node* root = InstantiateDormant(parent);
    root->Wake();
    return root;
}

Node* LayoutTemplate::InstantiateDormant(Node* parent) const {
    const std::shared_ptr<const Markup> expanded = LayoutLibrary::Instance().Expanded(source);
    return LayoutBuilder().Build(*expanded, parent);
}

std::shared_ptr<const SceneLoad> LayoutTemplate::LoadAsScene() const {
    // Copy the template, because the archive that contains it may be unloaded before the scene is loaded.
    return Scene::Load(name, [layout = *this] { layout.InstantiateDormant()->WakeChildrenAsRoots(); });
}

}  // namespace engine
