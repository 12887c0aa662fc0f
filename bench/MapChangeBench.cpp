#include <algorithm>
#include <vector>

#include "Figure.h"
#include "Frames.h"
#include "support/game/HomeLandTest.h"

namespace {

/// A client that has entered the village and no other map.
struct Newcomer : support::WorldTest {
    Newcomer() { frames.Run(); }
    void TestBody() override {}

    /// Measures the time from the server's message until the loading screen has closed and all pictures of the map are
    /// uploaded. The frames do not wait for a display.
    double SecondsToVisit(int32_t mapId) {
        auto order = Order(mapId);
        order.byHomeModel = mapId == support::HomeLandTest::kHome;
        const double start = bench::Now();
        EnterMap(order);
        frames.Run();
        return bench::Now() - start;
    }

    bench::Frames frames;
};

/// Measures the largest map and the home land, and reports the slower one.
void MapChange(benchmark::State& state) {
    std::vector<double> seconds;
    for (auto _ : state) {
        const zevrin::Runtime runtime;
        Newcomer client;
        seconds.push_back(
            std::max(client.SecondsToVisit(Newcomer::kWilds), client.SecondsToVisit(support::HomeLandTest::kHome)));
    }
    bench::ReportAtMost("map_change", bench::Median(seconds), 0.3, "s");
}
BENCHMARK(MapChange)->Name("map_change")->Iterations(5);

}  // namespace
