#include <fmt/core.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <fstream>
#include <map>
#include <new>
#include <string>

#include "Figure.h"

namespace {

thread_local uint64_t allocations = 0;
std::map<std::string, std::string> pendingLines;

void Report(std::string_view name, double measured, double budget, std::string_view unit, bool ok) {
    pendingLines[std::string(name)] =
        fmt::format("{} {:.4g} {:g} {} {}", name, measured, budget, unit, ok ? "ok" : "OVER");
}

/// Prints the figures in place of the library's table.
class FigureReporter : public benchmark::BenchmarkReporter {
    bool ReportContext(const Context&) override { return true; }

    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) {
            if (run.error_occurred) fmt::print("{} failed: {}\n", run.benchmark_name(), run.error_message);
        }
        for (const auto& [name, line] : pendingLines) fmt::print("{}\n", line);
        pendingLines.clear();
    }
};

}  // namespace

namespace bench {

void ReportAtMost(std::string_view name, double measured, double budget, std::string_view unit) {
    Report(name, measured, budget, unit, measured <= budget);
}

void ReportAtLeast(std::string_view name, double measured, double budget, std::string_view unit) {
    Report(name, measured, budget, unit, measured >= budget);
}

double Now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

uint64_t Allocations() {
    return allocations;
}

double ResidentMegabytes() {
    double totalPages = 0, residentPages = 0;
    std::ifstream("/proc/self/statm") >> totalPages >> residentPages;
    return residentPages * static_cast<double>(sysconf(_SC_PAGESIZE)) / (1024 * 1024);
}

}  // namespace bench

[[gnu::noinline]] void* operator new(std::size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}

[[gnu::noinline]] void operator delete(void* memory) noexcept {
    std::free(memory);
}

[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    FigureReporter reporter;
    return benchmark::RunSpecifiedBenchmarks(&reporter) > 0 ? 0 : 1;
}
