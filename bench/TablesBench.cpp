#include <string>

#include "Figure.h"
#include "Zevrin.CoreModule/DataCore/Json.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameConfigs/tables/ItemTmpl.h"

namespace {

using config::ItemTmpl;

constexpr size_t kFileBytes = 10'000'000;
constexpr double kBudgetMegabytesPerSecond = 200;

ItemTmpl MakeItem(int32_t id) {
    ItemTmpl item;
    item.id = id;
    item.name = zevrin::Format("九转还魂丹{0}", id);
    item.desc = "采千年灵草炼成，服下后立即恢复大量气血，并在一段时间内提升修炼速度。";
    item.icon = id % 500;
    item.level = id % 100;
    item.base_price = id * 7;
    item.useSound = "useItem";
    item.durabilityCostMoney = {100, 250};
    item.composeItem = {id + 1, id + 2, id + 3};
    item.composeNum = {1, 2, 3};
    item.useItemConditions = "2,5,100,1|3,2";
    return item;
}

void Tables(benchmark::State& state) {
    std::string json = R"({"data":[)";
    int32_t count = 0;
    while (json.size() < kFileBytes) json += zevrin::JsonHelper::ToJson(MakeItem(++count)) + ",";
    json.back() = ']';
    json += '}';

    double seconds = 0;
    for (auto _ : state) {
        zevrin::Runtime runtime;
        const double start = bench::Now();
        ItemTmpl::configs().AddConfigsByJson(json);
        seconds += bench::Now() - start;
        if (!ItemTmpl::Find(count)) return state.SkipWithError("the last record is missing");
    }
    bench::ReportAtLeast("tables", json.size() / 1e6 * state.iterations() / seconds, kBudgetMegabytesPerSecond, "MB/s");
}
BENCHMARK(Tables)->Name("tables")->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace
