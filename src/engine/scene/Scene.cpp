/*
 * Forwards the static functions of Scene to the SceneGraph singleton, which holds the scenes and
 * the counts. Only FindNode has logic of its own.
 */
#include "engine/scene/Scene.h"

#include "engine/scene/SceneGraph.h"

namespace engine {

Scene& Scene::Current() {
    return SceneGraph::Instance().Current();
}

Scene& Scene::Lasting() {
    return SceneGraph::Instance().Lasting();
}

std::shared_ptr<const SceneLoad> Scene::Load(std::string name, std::function<void()> populate) {
    return SceneGraph::Instance().BeginLoad(std::move(name), std::move(populate));
}

Event<>& Scene::Loaded() {
    return SceneGraph::Instance().Loaded();
}

int Scene::LiveNodeCount() {
    return SceneGraph::Instance().liveNodes;
}

int Scene::LiveComponentCount() {
    return SceneGraph::Instance().liveComponents;
}

Node* Scene::FindNode(std::string_view name, Inactive inactive) {
    // The first pass compares only roots and the second only descendants, so a root in the lasting
    // scene wins over a deeper node of that name in the current one. Under Skip, an inactive root
    // hides its whole subtree in both passes.
    for (const bool amongRoots : {true, false}) {
        for (const Scene* scene : {&Current(), &Lasting()}) {
            for (Node* root : scene->Roots()) {
                if (inactive == Inactive::Skip && !root->IsActiveInHierarchy()) continue;
                if (amongRoots && root->Name() == name) return root;
                if (Node* found = amongRoots ? nullptr : root->FindDescendant(name, inactive)) return found;
            }
        }
    }
    return nullptr;
}

}  // namespace engine
