#include <vector>

#include "Figure.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

namespace {

using namespace engine;

class Walker : public Component {
    void OnUpdate() override { GetNode()->SetPosition(GetNode()->Position() + Vec3(Time::Delta(), 0, 0)); }
};

class Idle : public Component {};

/// Moves units of three nodes each in every frame, and reads the position of the innermost node as drawing does.
void MovingNodes(benchmark::State& state) {
    constexpr int kUnits = 4000;
    constexpr float kFrame = 1.0f / 60;
    Runtime runtime;
    Node* list = Node::Create("units");
    std::vector<Node*> weapons;
    for (int i = 0; i < kUnits; ++i) {
        Node* unit = Node::Create("unit", list);
        unit->Add<Walker>();
        weapons.push_back(Node::Create("weapon", Node::Create("body", unit)));
        weapons.back()->Add<Idle>();
    }
    Engine::Instance().Step(kFrame);

    const uint64_t allocations = bench::Allocations();
    const double start = bench::Now();
    for (auto _ : state) {
        Engine::Instance().Step(kFrame);
        for (const Node* weapon : weapons) benchmark::DoNotOptimize(weapon->Position());
    }
    const double frames = double(state.iterations());
    const double allocated = double(bench::Allocations() - allocations);
    bench::ReportAtMost("scene.move-4000-units", (bench::Now() - start) * 1000 / frames, 1, "ms");
    bench::ReportAtMost("scene.move-allocations", allocated / frames, 0, "per-frame");
}
BENCHMARK(MovingNodes)->Name("scene.move");

}  // namespace
