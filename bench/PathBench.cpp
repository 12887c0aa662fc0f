#include "Figure.h"
#include "gameBase/tilemap/TilemapPathFinder.h"
#include "support/game/MakeGrid.h"

namespace {

using namespace tyrsk;

constexpr int32_t kSide = 1000;
constexpr int32_t kExpansions = 50000;
constexpr double kBudgetMilliseconds = 8;

/// A wall across the whole map separates the start from the target, so the search fails only after `kExpansions` cells.
void Path(benchmark::State& state) {
    const TilemapFile map = support::MakeGrid(kSide, kSide, [](int32_t col, int32_t) { return col == 600; });
    TilemapPathFinder finder;
    std::vector<GridCoord> wayPoints;
    std::vector<double> milliseconds;
    for (auto _ : state) {
        const double start = bench::Now();
        const bool found = finder.CalculatePath({400, 500}, {900, 520}, {map}, wayPoints, kExpansions);
        milliseconds.push_back((bench::Now() - start) * 1000);
        if (found) return state.SkipWithError("the wall has a gap");
    }
    std::ranges::sort(milliseconds);
    bench::ReportAtMost("path", milliseconds[milliseconds.size() / 2], kBudgetMilliseconds, "ms");
}
BENCHMARK(Path)->Name("path")->Iterations(51)->Unit(benchmark::kMillisecond);

}  // namespace
