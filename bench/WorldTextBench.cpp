#include <cmath>

#include "Figure.h"
#include "Frames.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Node.h"
#include "engine/text/WorldText.h"

namespace engine {
namespace {

void MovingNames(benchmark::State& state) {
    constexpr int kNames = 1000;
    Runtime runtime;
    Node* eye = Node::Create("camera");
    eye->Add<Camera>()->orthographicSize = 3.6f;
    eye->SetLocalPosition({0, 0, -10});

    std::vector<Node*> nodes;
    for (int i = 0; i < kNames; ++i) {
        WorldText* name = nodes.emplace_back(Node::Create("name"))->Add<WorldText>();
        name->SetText("<color=green>" + bench::AnyName() + "</color>" + std::to_string(i));
        name->Restyle([](TextStyle& style) { style.outline = 1.5f; });
    }
    for (int frame = 0; frame < kNames; ++frame) {  // until all glyphs are drawn
        Engine::Instance().Step(1.0f / 60);
        Display::Instance().BuildFrame();
    }

    const uint64_t allocations = bench::Allocations();
    size_t drawCalls = 0;
    float angle = 0;
    for (auto _ : state) {
        for (Node* node : nodes) {
            angle += 0.37f;
            node->SetLocalPosition({5 * std::cos(angle), 3 * std::sin(angle * 0.7f), 0});
        }
        drawCalls = Display::Instance().BuildFrame().DrawCallCount();
    }
    const auto allocated = static_cast<double>(bench::Allocations() - allocations);
    bench::ReportAtMost("text.names.allocations", allocated / static_cast<double>(state.iterations()), 0, "a frame");
    bench::ReportAtMost("text.names.drawCalls", static_cast<double>(drawCalls), 2, "calls");
}
BENCHMARK(MovingNames)->Name("text.names");

}  // namespace
}  // namespace engine
