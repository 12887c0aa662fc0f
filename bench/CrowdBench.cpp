#include <algorithm>
#include <vector>

#include "Figure.h"
#include "Zevrin.CoreModule/Random.h"
#include "engine/render/Display.h"
#include "engine/scene/Engine.h"
#include "gameCore/data/DataPool.h"
#include "gameProtocal/tyrsk/Combat.h"
#include "gameProtocal/tyrsk/Movement.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "support/game/WorldTest.h"

namespace {

using namespace tyrsk;

/// Named roles and monsters around the player, all in view and all walking, under the whole HUD.
class Crowd : support::WorldTest {
public:
    struct Cost {
        double milliseconds, allocations, drawCalls;
    };

    explicit Crowd(int size, int fighters = 0) : fighters(fighters) {
        Random::InitState(1);
        for (int i = 0; i < size; ++i) units.push_back(i % 2 == 0 ? &AddRole(i) : &AddMonster(i));
        FinishLoading();
    }

    /// The time is the median frame's, with the fight's messages in it. A steady frame is one without messages.
    Cost Measure() {
        for (int i = 0; i < kWarmUpFrames; ++i) Frame();
        std::vector<double> times;
        Cost total{};
        for (int i = 0; i < kFrames; ++i) {
            const Cost cost = Frame();
            times.push_back(cost.milliseconds);
            total.allocations += cost.allocations;
            total.drawCalls = std::max(total.drawCalls, cost.drawCalls);
        }
        std::ranges::sort(times);
        return {times[times.size() / 2], total.allocations / kFrames, total.drawCalls};
    }

private:
    static constexpr int kWarmUpFrames = 360, kFrames = 240;
    static constexpr int kFramesOfWalk = 120, kFramesOfCast = 60;
    static constexpr int32_t kFirstRoleId = 1000, kMonsterKinds = 4;
    static constexpr int32_t kSlash = 1000101, kFireball = 1000201;

    void TestBody() override {}

    static Vec3 AnyPointInView() { return kStart + Vec3(Random::Range(-5.5f, 5.5f), 0, Random::Range(-3.0f, 2.0f)); }

    CEntity& AddRole(int index) {
        DataPool::Instance().SetRoleName(kFirstRoleId + index, "青云弟子" + std::to_string(index));
        return SpawnRole(kFirstRoleId + index, AnyPointInView());
    }

    CEntity& AddMonster(int index) { return SpawnMonster(kWolf + index / 2 % kMonsterKinds, AnyPointInView()); }

    /// Each walk is renewed before it ends.
    static void Walk(CEntity& unit) {
        const Vec3 from = unit.GetNode()->Position(), to = AnyPointInView();
        Receive(NET_SIS_synchronize_walk{.dw_role_id = unit.uid,
                                         .srcPos0 = from.x,
                                         .srcPos2 = from.z,
                                         .dstPos0 = to.x,
                                         .dstPos2 = to.z,
                                         .curTime = 2 * kFramesOfWalk * kFrame});
    }

    /// Fighters come in pairs, and each strikes the other once a second.
    void Strike(int index) {
        const int32_t source = units[index]->uid, target = units[index ^ 1]->uid;
        const int32_t skill = index % 8 == 0 ? kFireball : kSlash;
        Receive(NET_SIS_skill{.dwSrcRoleID = source, .dwTarRoleID = target, .dwSkillID = skill, .vFaceDir0 = 1});
        Receive(NET_SIS_role_hp_change{
            .dw_role_id = target, .nHPChange = -Random::Range(10, 999), .dwSrcRoleID = source, .dwMisc = skill});
        Receive(NET_SIS_single_remote_att_change{target, Constants::ERRA_HP, Random::Range(1, kHp)});
    }

    Cost Frame() {
        for (int i = fighters + frame % kFramesOfWalk; i < std::ssize(units); i += kFramesOfWalk) Walk(*units[i]);
        const double start = bench::Now();
        const uint64_t allocations = bench::Allocations();
        for (int i = frame % kFramesOfCast; i < fighters; i += kFramesOfCast) Strike(i);
        engine::Engine::Instance().Step(kFrame);
        const size_t drawCalls = engine::Display::Instance().BuildFrame().DrawCallCount();
        ++frame;
        return {(bench::Now() - start) * 1000, double(bench::Allocations() - allocations), double(drawCalls)};
    }

    const int fighters;
    std::vector<CEntity*> units;
    int frame = 0;
};

void WalkingCrowd(benchmark::State& state) {
    for (auto _ : state) {
        Crowd::Cost thousand{};
        {
            const Runtime runtime;
            Crowd crowd(1000);
            thousand = crowd.Measure();
            bench::ReportAtMost("crowd", thousand.milliseconds, 4, "ms");
            bench::ReportAtMost("crowd_allocations", thousand.allocations, 0, "a frame");
            bench::ReportAtMost("crowd_draw_calls", thousand.drawCalls, 50, "calls");
            bench::ReportAtMost("crowd_memory", bench::ResidentMegabytes(), 150, "MB");
        }
        const Runtime runtime;
        bench::ReportAtMost("crowd_scaling", Crowd(4000).Measure().milliseconds / thousand.milliseconds, 4.5, "times");
    }
}
BENCHMARK(WalkingCrowd)->Name("crowd")->Iterations(1);

void Battle(benchmark::State& state) {
    const Runtime runtime;
    for (auto _ : state) bench::ReportAtMost("battle", Crowd(1000, 200).Measure().milliseconds, 6, "ms");
}
BENCHMARK(Battle)->Name("battle")->Iterations(1);

}  // namespace
