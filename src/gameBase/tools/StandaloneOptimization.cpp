#include "gameBase/tools/StandaloneOptimization.h"

#include <chrono>
#include <thread>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Node.h"

namespace tyrsk {
namespace {

struct OptimizationState : Singleton<OptimizationState> {
    Ref<StandaloneOptimization> instance;
};

}  // namespace

StandaloneOptimization* StandaloneOptimization::CreateInstance() {
    Ref<StandaloneOptimization>& instance = OptimizationState::Instance().instance;
    if (!instance) {
        Node* node = Node::Create("_StandaloneOptimization");
        node->KeepAcrossScenes();
        instance = node->Add<StandaloneOptimization>();
    }
    return instance.Get();
}

void StandaloneOptimization::OnUpdate() {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

}  // namespace tyrsk
