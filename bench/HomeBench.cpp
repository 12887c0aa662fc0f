#include <vector>

#include "Figure.h"
#include "Frames.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "support/game/HomeLandTest.h"

namespace {

using namespace tyrsk;

/// Covers the home land with rows of fields and workshops. A disciple works in every fourth building.
class BusyHome : support::HomeLandTest {
public:
    BusyHome() {
        for (int i = 0; i < kBuildings; ++i) {
            const Vec3 place{3.75f + 1.5f * float(i % kInRow), 0, 2.75f + 2 * float(i / kInRow)};
            const int32_t kind = kFirstKind + i / kInRow % kKinds;
            auto building = Building(1 + i, kind * 1000 + 1, place);
            if (i % (kBuildings / kDisciples) == 0) building.roleIds[0] = kFirstDisciple + i;
            Build(building);
            if (building.roleIds[0] > 0) AddWorker(building.roleIds[0], kind, place - Vec3(0, 0, 1));
        }
        FinishLoading();
        Advance(kSecondsToGetToWork);
    }

    double MedianMilliseconds() {
        bench::Frames frames;
        std::vector<double> times;
        for (int i = 0; i < kFrames; ++i) {
            const double start = bench::Now();
            frames.Run();
            times.push_back((bench::Now() - start) * 1000);
        }
        return bench::Median(times);
    }

private:
    static constexpr int kBuildings = 200, kInRow = 20, kDisciples = 50, kFrames = 600;
    static constexpr int32_t kFirstKind = kField / 1000, kKinds = 6, kFirstDisciple = 100;
    static constexpr float kSecondsToGetToWork = 10;

    void TestBody() override {}

    static void AddWorker(int32_t id, int32_t buildingKind, const Vec3& at) {
        BaseRoleSync record = OwnRole(id);
        record.eFightState = Constants::EHS_Sleep;
        record.nWorkState = buildingKind;
        Cache<RoleRegion>().UpdateRoleBaseDataSync(record);
        tagRemoteRoleData announced = RoleAt(id, at);
        announced.dwOwnerID = kPlayerId;
        Spawn(announced);
    }
};

void Home(benchmark::State& state) {
    const Runtime runtime;
    for (auto _ : state) bench::ReportAtMost("home", BusyHome().MedianMilliseconds(), 3, "ms");
}
BENCHMARK(Home)->Name("home")->Iterations(1);

}  // namespace
