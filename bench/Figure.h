#pragma once

#include <benchmark/benchmark.h>

#include <cstdint>
#include <string_view>

/// A benchmark is an ordinary Google Benchmark function that reports its figures at its end. `./test bench` prints a
/// row for each figure: NAME MEASURED BUDGET UNIT ok|OVER. When the function runs several times, the last report
/// counts. A function that needs a zevrin::Runtime must create it.
namespace bench {

void ReportAtMost(std::string_view name, double measured, double budget, std::string_view unit);
void ReportAtLeast(std::string_view name, double measured, double budget, std::string_view unit);

/// Seconds on a clock that never jumps.
double Now();
/// The processor time that this thread has used so far, in seconds. Other processes do not affect it.
double Worked();

/// The number of calls of operator new on this thread so far.
uint64_t Allocations();

double ResidentMegabytes();

}  // namespace bench
