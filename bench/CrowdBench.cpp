#include <fmt/format.h>

#include <algorithm>
#include <vector>

#include "Figure.h"
#include "Frames.h"
#include "Zevrin.CoreModule/Random.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameProtocal/tyrsk/Combat.h"
#include "gameProtocal/tyrsk/Movement.h"
#include "gameProtocal/tyrsk/Names.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "support/game/WorldTest.h"

namespace {

using namespace tyrsk;

/// Roles with names and monsters around the player. All are in view, and the whole HUD is drawn. They walk, except for
/// the fighters.
class Crowd : support::WorldTest {
public:
    struct Cost {
        double milliseconds, allocations, drawCalls, quads;
    };

    explicit Crowd(int size, int fighters = 0) : fighters(fighters) {
        Random::InitState(1);
        PlayerSetting::Instance().ChangeShadowLevel(kShadowsOfAll);
        for (int i = 0; i < size; ++i) units.push_back(i % 2 == 0 ? &AddRole(i) : &AddMonster(i));
        FinishLoading();
    }

    /// Returns the median time of a frame, the largest number of draw calls, and the averages of the other values.
    Cost Measure() {
        for (int i = 0; i < kWarmUpFrames; ++i) Frame();
        std::vector<double> times;
        Cost total{};
        for (int i = 0; i < kFrames; ++i) {
            const Cost cost = Frame();
            times.push_back(cost.milliseconds);
            total.allocations += cost.allocations;
            total.drawCalls = std::max(total.drawCalls, cost.drawCalls);
            total.quads += cost.quads;
        }
        return {bench::Median(times), total.allocations / kFrames, total.drawCalls, total.quads / kFrames};
    }

    /// Receives a packet that renames every role, and returns the processor time of the slowest frame that follows, in
    /// milliseconds.
    double SlowestFrameOfNewNames() {
        NET_SIS_role_get_some_name names;
        for (size_t i = 0; i < units.size(); i += 2) {
            names.IdName.push_back({.dwID = units[i]->uid, .szName = bench::AnyName()});
        }
        double slowest = 0;
        for (int i = 0; i < kFramesOfWalk; ++i) {
            const double start = bench::Worked();
            if (i == 0) Receive(names);
            Frame();
            slowest = std::max(slowest, bench::Worked() - start);
        }
        return slowest * 1000;
    }

    double PictureMegabytes() const { return frames.PictureMegabytes(); }

private:
    static constexpr int kWarmUpFrames = 360, kFrames = 240;
    static constexpr int kFramesOfWalk = 120, kFramesOfCast = 60;
    static constexpr uint8_t kShadowsOfAll = 3;  // the most expensive setting
    static constexpr int32_t kFirstRoleId = 1000, kMonsterKinds = 4;
    static constexpr int32_t kSlash = 1000101, kFireball = 1000201;

    void TestBody() override {}

    static Vec3 AnyPointInView() { return kStart + Vec3(Random::Range(-5.5f, 5.5f), 0, Random::Range(-3.0f, 2.0f)); }

    CEntity& AddRole(int index) {
        DataPool::Instance().SetRoleName(kFirstRoleId + index, bench::AnyName() + std::to_string(index));
        return SpawnRole(kFirstRoleId + index, AnyPointInView());
    }

    CEntity& AddMonster(int index) { return SpawnMonster(kWolf + index / 2 % kMonsterKinds, AnyPointInView()); }

    /// Starts a new walk before the unit's last walk ends.
    static void Walk(CEntity& unit) {
        const Vec3 from = unit.GetNode()->Position(), to = AnyPointInView();
        Receive(NET_SIS_synchronize_walk{.dw_role_id = unit.uid,
                                         .srcPos0 = from.x,
                                         .srcPos2 = from.z,
                                         .dstPos0 = to.x,
                                         .dstPos2 = to.z,
                                         .curTime = 2 * kFramesOfWalk * kFrame});
    }

    /// Makes a fighter strike the other fighter of its pair.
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
        const DrawList& list = frames.Run();
        ++frame;
        return {(bench::Now() - start) * 1000, double(bench::Allocations() - allocations), double(list.DrawCallCount()),
                double(list.Vertices().size()) / 4};
    }

    const int fighters;
    std::vector<CEntity*> units;
    bench::Frames frames;
    int frame = 0;
};

double TimesFloor(const Crowd::Cost& cost) {
    const double floor = bench::FloorMilliseconds(size_t(cost.quads));
    fmt::print(stderr, "{:.0f} quads: {:.3f} ms, and {:.3f} ms in a flat loop\n", cost.quads, cost.milliseconds, floor);
    return cost.milliseconds / floor;
}

void WalkingCrowd(benchmark::State& state) {
    for (auto _ : state) {
        {
            const Runtime runtime;
            Crowd crowd(1000);
            const Crowd::Cost cost = crowd.Measure();
            bench::ReportAtMost("crowd", cost.milliseconds, 4, "ms");
            bench::ReportAtMost("crowd_allocations", cost.allocations, 0, "a frame");
            bench::ReportAtMost("crowd_draw_calls", cost.drawCalls, 50, "calls");
            bench::ReportAtMost("crowd_memory", bench::ResidentMegabytes(), 100, "MB");
            bench::ReportAtMost("crowd_textures", crowd.PictureMegabytes(), 100, "MB");
            bench::ReportAtMost("crowd_over_floor", TimesFloor(cost), 16, "times");
        }
        const Runtime runtime;
        bench::ReportAtMost("crowd_4000_over_floor", TimesFloor(Crowd(4000).Measure()), 20, "times");
    }
}
BENCHMARK(WalkingCrowd)->Name("crowd")->Iterations(1);

void Battle(benchmark::State& state) {
    const Runtime runtime;
    for (auto _ : state) {
        const Crowd::Cost cost = Crowd(1000, 200).Measure();
        bench::ReportAtMost("battle", cost.milliseconds, 6, "ms");
        bench::ReportAtMost("battle_allocations", cost.allocations, 2, "a frame");
    }
}
BENCHMARK(Battle)->Name("battle")->Iterations(1);

void NewNames(benchmark::State& state) {
    const Runtime runtime;
    for (auto _ : state) {
        Crowd crowd(800);
        crowd.Measure();
        bench::ReportAtMost("crowd_new_names", crowd.SlowestFrameOfNewNames(), 8, "ms");
    }
}
BENCHMARK(NewNames)->Name("names")->Iterations(1);

}  // namespace
