#include <cmath>

#include "Figure.h"
#include "Frames.h"
#include "engine/anim/Animator.h"
#include "engine/anim/SkeletonAnimation.h"
#include "engine/render/Camera.h"
#include "engine/render/Collider.h"
#include "engine/render/ContactSensor.h"
#include "engine/render/Display.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/text/WorldText.h"
#include "support/engine/TestFigure.h"

namespace engine {
namespace {

/// Measures the engine's part of a crowd: animated figures with names and colliders, sorted by depth, all moving and in
/// view.
class Figures {
public:
    explicit Figures(int count) {
        constexpr int kArchives = 20;
        Node* eye = Node::Create("camera");
        eye->Add<Camera>()->orthographicSize = 6;
        eye->SetLocalPosition({0, 13, 0});
        eye->SetLocalRotation(Euler(90, 0, 0));

        std::vector<SkeletonDataPtr> kinds;
        for (int i = 0; i < kArchives; ++i) kinds.push_back(support::MakeTestFigure());
        const AnimatorControllerPtr controller = support::MakeTestController();
        for (int i = 0; i < count; ++i) Spawn(i, kinds[size_t(i % kArchives)], controller);
        units.front().node->Add<ContactSensor>();
    }

    const DrawList& Frame() {
        constexpr AnimId kMove = "stx";
        const float time = Time::Now();
        float phase = 0;
        for (const Unit& unit : units) {
            phase += 0.37f;
            const Vec3 position{9 * std::cos(phase + time * 0.3f), 0, 4 * std::sin(phase * 0.71f + time * 0.4f)};
            unit.node->SetLocalPosition(position);
            unit.body->SetSortingOrder(int((50 - position.z) * 100));
            unit.animator->SetFloat(kMove, 3);
        }
        Engine::Instance().Step(1.0f / 60);
        return Display::Instance().BuildFrame();
    }

private:
    struct Unit {
        Node* node;
        SkeletonAnimation* body;
        Animator* animator;
    };

    void Spawn(int index, const SkeletonDataPtr& data, const AnimatorControllerPtr& controller) {
        Node* node = Node::Create("unit");
        node->SetLocalRotation(index % 2 ? Euler(90, 0, 0) : Euler(-90, 180, 0));
        node->Add<CapsuleCollider>();
        Node* model = Node::Create("model", node);
        auto* body = Node::Create("body", model)->Add<SkeletonAnimation>();
        body->SetSkeletonData(data);
        body->SetSortingLayer(SortingLayer::Player);
        auto* animator = model->Add<Animator>();
        animator->SetController(controller);

        auto* name = Node::Create("name", node)->Add<WorldText>();
        name->GetNode()->SetLocalPosition({0, 1.3f, 0});
        name->GetNode()->SetRotation(Euler(90, 0, 0));
        name->SetSortingLayer(SortingLayer::Scnui);
        name->SetText(bench::AnyName());
        name->Restyle([](TextStyle& style) { style.outline = 1.5f; });
        units.push_back({node, body, animator});
    }

    Runtime runtime;
    std::vector<Unit> units;
};

void MovingFigures(benchmark::State& state) {
    constexpr size_t kFrames = 1000;
    for (auto _ : state) {
        Figures figures(1000);
        for (size_t i = 0; i < kFrames; ++i) figures.Frame();

        std::vector<double> times(kFrames);
        const uint64_t allocations = bench::Allocations();
        for (double& time : times) {
            const double start = bench::Now();
            figures.Frame();
            time = (bench::Now() - start) * 1000;
        }
        const auto allocated = double(bench::Allocations() - allocations);

        const DrawList& list = figures.Frame();
        const double milliseconds = std::ranges::min(times);  // the run that other processes disturbed least
        const double floor = bench::FloorMilliseconds(list.Vertices().size() / 4);
        bench::ReportAtMost("figures", milliseconds, 2, "ms");
        bench::ReportAtMost("figures_over_floor", milliseconds / floor, 11, "times");
        bench::ReportAtMost("figures_allocations", allocated / kFrames, 0, "a frame");
        bench::ReportAtMost("figures_draw_calls", double(list.DrawCallCount()), 2, "calls");
    }
}
BENCHMARK(MovingFigures)->Name("figures")->Iterations(1);

}  // namespace
}  // namespace engine
