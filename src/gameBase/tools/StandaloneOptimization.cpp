#include "gameBase/tools/StandaloneOptimization.h"

#include <chrono>
#include <thread>

#include "engine/scene/Node.h"
#include "gameBase/tools/SceneInstance.h"

namespace tyrsk {

StandaloneOptimization* StandaloneOptimization::CreateInstance() {
    if (!SceneInstance<StandaloneOptimization>::Get()) {
        Node* node = Node::Create("_StandaloneOptimization");
        node->KeepAcrossScenes();
        SceneInstance<StandaloneOptimization>::Set(node->Add<StandaloneOptimization>());
    }
    return SceneInstance<StandaloneOptimization>::Get();
}

void StandaloneOptimization::OnUpdate() {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

}  // namespace tyrsk
