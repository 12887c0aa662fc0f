#pragma once

#include <benchmark/benchmark.h>

#include <cstdint>
#include <string_view>

/// A benchmark is an ordinary Google Benchmark function that ends by reporting its figures. `./test bench` prints
/// a row for each: NAME MEASURED BUDGET UNIT ok|OVER. When the function runs several times, the last one counts.
/// No runtime exists unless the function makes one.
namespace bench {

void ReportAtMost(std::string_view name, double measured, double budget, std::string_view unit);
void ReportAtLeast(std::string_view name, double measured, double budget, std::string_view unit);

/// Seconds on a steady clock.
double Now();
/// What this thread has worked so far, in seconds. Other processes do not spoil it.
double Worked();

/// Calls of operator new on this thread so far.
uint64_t Allocations();

double ResidentMegabytes();

}  // namespace bench
