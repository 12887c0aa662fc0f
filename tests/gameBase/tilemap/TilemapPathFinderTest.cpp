#include "gameBase/tilemap/TilemapPathFinder.h"

#include <gmock/gmock.h>

#include "Zevrin.CoreModule/Random.h"
#include "support/core/LogCapture.h"
#include "support/game/MakeGrid.h"

namespace tyrsk {
namespace {

using support::MakeGrid;
using Route = std::vector<GridCoord>;

/// The same search as in the path finder, written as simply as possible. The result is empty when there is no route.
class PlainSearch {
public:
    PlainSearch(const TilemapGrid& map, GridCoord start, GridCoord end) : map(map), start(start), end(end) {}

    Route Run(int32_t limit) {
        visits[start] = {};
        open = {start};
        for (int32_t i = 1; !open.empty() && i <= limit; ++i) {
            const GridCoord cell = open.back();
            open.pop_back();
            visits[cell].closed = true;
            for (const GridCoord step : kGridSteps) {
                if (Relax(cell, step)) return WayPoints();
            }
        }
        return {};
    }

private:
    struct Visit {
        GridCoord parent;
        float g = 0, h = 0;
        bool closed = false;
    };

    bool Relax(GridCoord from, GridCoord step) {
        const GridCoord cell = from + step;
        if (map.IsBlocked(cell.x, cell.y)) return false;
        const float tile = float(map.tileWidth) * 0.01f;
        const float g = visits[from].g + (step.x && step.y ? std::sqrt(2 * tile * tile) : tile);
        if (visits.contains(cell)) {
            if (visits[cell].closed || !(g < visits[cell].g)) return false;
            std::erase(open, cell);
        }
        visits[cell] = {from, g, tile * float(std::abs(cell.x - end.x)) + tile * float(std::abs(cell.y - end.y))};
        Insert(cell);
        return cell == end;
    }

    void Insert(GridCoord cell) {
        const auto f = [&](GridCoord of) { return visits[of].g + visits[of].h; };
        int low = 0, high = int(open.size()) - 1;
        while (low <= high) {
            const int middle = low + (high - low) / 2;
            const float difference = f(cell) - f(open[middle]);
            if (difference == 0) {
                low = middle;
                break;
            }
            difference < 0 ? low = middle + 1 : high = middle - 1;
        }
        open.insert(open.begin() + low, cell);
    }

    Route WayPoints() {
        Route route{end};
        std::optional<GridCoord> previous;
        for (GridCoord last = end, cell = visits[end].parent; cell != start; last = cell, cell = visits[cell].parent) {
            if (previous == last - cell && route.size() >= 2) route.pop_back();
            route.push_back(cell);
            previous = last - cell;
        }
        return route;
    }

    const TilemapGrid& map;
    GridCoord start, end;
    std::map<GridCoord, Visit> visits;
    Route open;
};

struct PathFinderTest : testing::Test {
    Route Find(const TilemapGrid& map, GridCoord start, GridCoord end, int32_t limit = 50000) {
        Route route{{-1, -1}};
        const bool found = finder.CalculatePath(start, end, {map}, route, limit);
        EXPECT_EQ(found, !route.empty());
        return route;
    }

    TilemapPathFinder finder;
};

TEST_F(PathFinderTest, FindsTheSameRoutesAsASimpleSearch) {
    Random random(7);
    int found = 0, missed = 0;
    for (int round = 0; round < 80; ++round) {
        const int32_t cols = random.Next(5, 40), rows = random.Next(5, 40), density = round % 8 * 7;
        TilemapFile map = MakeGrid(cols, rows, [&](int32_t col, int32_t row) {
            return random.Next(100) < density || (col == cols / 2 && row > 1 && row < rows - 2);
        });
        map.tileWidth = std::array{50, 32, 100}[round % 3];
        for (int i = 0; i < 5; ++i) {
            const GridCoord start{random.Next(cols / 2), random.Next(rows)};
            const GridCoord end{random.Next(cols / 2, cols), random.Next(rows)};
            const int32_t limit = i == 0 ? random.Next(1, 60) : 50000;
            const Route expected = PlainSearch(map, start, end).Run(limit);
            ASSERT_EQ(Find(map, start, end, limit), expected) << "round " << round << ", search " << i;
            ++(expected.empty() ? missed : found);
        }
    }
    EXPECT_GT(found, 150);
    EXPECT_GT(missed, 30);
}

TEST_F(PathFinderTest, ARouteConsistsOfTheTargetTheTurnsAndTheFirstStep) {
    const TilemapFile field = MakeGrid(8, 8, [](int32_t, int32_t) { return false; });
    EXPECT_EQ(Find(field, {0, 0}, {3, 3}), (Route{{3, 3}, {1, 1}}));
    EXPECT_EQ(Find(field, {2, 2}, {6, 4}), (Route{{6, 4}, {4, 4}, {3, 3}}));
    EXPECT_EQ(Find(field, {0, 0}, {5, 0}), (Route{{5, 0}, {1, 0}}));
}

TEST_F(PathFinderTest, NoRouteCrossesTheEdgeOfTheMap) {
    EXPECT_EQ(Find(MakeGrid({".#.", ".#."}), {0, 1}, {2, 0}), Route{});
}

TEST_F(PathFinderTest, EarlierSearchesHaveNoEffectWhenTheVersionCounterRestarts) {
    const TilemapFile lane = MakeGrid({"......"});
    for (int lap = 0; lap < 2; ++lap) {
        ASSERT_EQ(Find(lane, {5, 0}, {2, 0}), (Route{{2, 0}, {4, 0}}));
        for (int i = 1; i < 60000; ++i) ASSERT_EQ(Find(lane, {0, 0}, {1, 0}).size(), 1u);
    }
}

TEST_F(PathFinderTest, RefusesARouteOfTooManyTurns) {
    LogCapture log;
    const TilemapFile zigzag = MakeGrid(2100, 2, [](int32_t col, int32_t row) { return col % 2 != row; });
    EXPECT_EQ(Find(zigzag, {0, 0}, {2002, 0}).size(), 2002u);
    EXPECT_EQ(Find(zigzag, {0, 0}, {2003, 1}), Route{});
    EXPECT_TRUE(log.TakeError("BUG-TilemapPathFinder"));
}

}  // namespace
}  // namespace tyrsk
