#include <algorithm>
#include <vector>

#include "Figure.h"
#include "support/game/WorldTest.h"

namespace {

constexpr double kBudgetSeconds = 0.3;

struct World : support::WorldTest {
    void TestBody() override {}
};

/// The work from the server's order until the loading screen has gone; its frames do not wait for a display.
void MapChange(benchmark::State& state) {
    const zevrin::Runtime runtime;
    World world;
    std::vector<double> seconds;
    for (auto _ : state) {
        const double start = bench::Now();
        world.EnterMap(seconds.size() % 2 == 0 ? World::kWilds : World::kVillage);
        seconds.push_back(bench::Now() - start);
    }
    std::ranges::sort(seconds);
    bench::ReportAtMost("map_change", seconds[seconds.size() / 2], kBudgetSeconds, "s");
}
BENCHMARK(MapChange)->Name("map_change")->Iterations(10);

}  // namespace
