#include <fmt/format.h>

#include <vector>

#include "Figure.h"
#include "support/game/LongPlay.h"

namespace {

constexpr double kBudgetPercent = 2;
constexpr float kFightSeconds = 120;
constexpr int kLaps = 60, kWarmUpLaps = 12;
constexpr int kLogins = 20, kWarmUpLogins = 2;
constexpr size_t kLapsCompared = 8;

/// Puts all logins into the first half of the laps. The second half lasts about an hour and has none, because a logout
/// would free what the session leaks.
bool BeginsWithLogin(int lap) {
    return lap < kWarmUpLogins || (lap >= kWarmUpLaps && lap < kWarmUpLaps + kLogins - kWarmUpLogins);
}

/// Plays two hours of game time with fights, and a tour of the windows in each lap. The measured heap contains no
/// texture pages, because the benchmark has no renderer.
void Soak(benchmark::State& state) {
    for (auto _ : state) {
        support::LongPlay play(kFightSeconds, support::EverydayWays());
        std::vector<support::Footprint> laps;
        for (int lap = 0; lap < kLaps; ++lap) {
            const int killsBefore = play.Kills();
            if (BeginsWithLogin(lap)) play.LogIn();
            const auto& [heapBytes, nodes, listeners] = laps.emplace_back(play.PlayLap());
            fmt::print(stderr, "lap {}: {:.0f} kB, {} nodes, {} listeners\n", lap + 1, heapBytes / 1024, nodes,
                       listeners);
            if (play.Kills() == killsBefore) return state.SkipWithError("the fighting has stopped");
        }
        const std::span all(laps);
        const double growth = GrowthPercent(all.first(kWarmUpLaps).last(kLapsCompared), all.last(kLapsCompared));
        bench::ReportAtMost("soak_growth", growth, kBudgetPercent, "%");
    }
}
BENCHMARK(Soak)->Name("soak_growth")->Iterations(1);

}  // namespace
