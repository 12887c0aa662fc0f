#include <algorithm>
#include <ranges>

#include "Figure.h"
#include "engine/assets/Resources.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/render/Display.h"
#include "engine/scene/Engine.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomListView.h"

namespace tyrsk {
namespace {

constexpr const char* kLayout = R"(
<Canvas>
  <List size="480 540"><ListRow><Text name="caption" style="oneLine" grow="1"/></ListRow></List>
</Canvas>)";

/// Returns the seconds that a frame takes, drawing included, while the middle of a list scrolls by half a row.
double ScrollingFrame(int rows) {
    constexpr int kSweeps = 15;
    constexpr int kFramesInSweep = 120;
    constexpr float kStep = 27;
    constexpr float kFrame = 1.0f / 60;

    Runtime runtime;
    Resources::AddSharedLayouts();
    auto* list = LayoutTemplate("bench", kLayout).Instantiate()->FindInChildren<CustomListView>();
    list->itemBinding = {list, [](Node* row, int index, const Any&) {
                             // The captions have the same length in both lists.
                             row->Find("caption")->Get<Label>()->SetText("青云弟子" + std::to_string(100'000 + index));
                         }};
    list->SetItems(std::views::iota(0, rows));
    Engine::Instance().Step(kFrame);
    const float range = list->ViewHeight() - list->FitHeight();

    // Takes the fastest sweep, because other processes disturbed it least.
    double quickest = 1e9;
    for (int sweep = 0; sweep < kSweeps; ++sweep) {
        const double start = bench::Now();
        for (int frame = 0; frame < kFramesInSweep; ++frame) {
            list->SetScrollPosition({0, 0.5f - float(frame - kFramesInSweep / 2) * kStep / range});
            Engine::Instance().Step(kFrame);
            benchmark::DoNotOptimize(Display::Instance().BuildFrame().DrawCallCount());
        }
        quickest = std::min(quickest, bench::Now() - start);
    }
    return quickest / kFramesInSweep;
}

void list_scroll(benchmark::State& state) {
    double shortList = 1e9, longList = 1e9;
    for (auto _ : state) {
        shortList = std::min(shortList, ScrollingFrame(100));
        longList = std::min(longList, ScrollingFrame(100'000));
    }
    bench::ReportAtMost("list_scroll", longList / shortList, 1.2, "times");
}
BENCHMARK(list_scroll)->Iterations(3);

}  // namespace
}  // namespace tyrsk
