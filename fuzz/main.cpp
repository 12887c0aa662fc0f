// tyrsk-fuzz --list                        prints the names of the targets
// tyrsk-fuzz --target=NAME --seed=FOLDER   writes the target's first inputs to FOLDER
// tyrsk-fuzz --target=NAME [libFuzzer's options] [CORPUS | INPUT]
//
// If the environment variable FUZZ_ON is set, an exception does not end the run, and is reported once for each place
// that throws it.

#include <execinfo.h>
#include <sanitizer/common_interface_defs.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <set>
#include <typeinfo>

#include "Target.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/system/Files.h"
#include "gameProtocal/__ClassList.h"

namespace fuzz {
namespace {

struct Target {
    void (*run)(Input);
    Seeds (*seeds)();
    Mutator mutate;
};

std::map<std::string, Target>& Targets() {
    static std::map<std::string, Target> targets;
    return targets;
}

Target chosen;
thread_local std::array<void*, 24> lastThrow;
thread_local int lastThrowDepth = 0;

void ReportException(const char* what) {
    constexpr int kTellingDepth = 6;
    static std::set<std::vector<void*>> reported;
    if (!reported.emplace(lastThrow.begin(), lastThrow.begin() + std::min(lastThrowDepth, kTellingDepth)).second)
        return;

    std::fprintf(stderr, "\nException: %s\nThrown at:\n", what);
    for (int i = 1; i < lastThrowDepth; ++i) {
        char place[512];
        __sanitizer_symbolize_pc(lastThrow[i], "%s:%l %f", place, sizeof place);
        std::fprintf(stderr, "    %s\n", place);
    }
    if (!std::getenv("FUZZ_ON")) std::abort();
}

std::string_view Option(std::span<char*> arguments, std::string_view prefix) {
    for (const std::string_view argument : arguments) {
        if (argument.starts_with(prefix)) return argument.substr(prefix.size());
    }
    return {};
}

[[noreturn]] void ListTargets() {
    for (const auto& [name, target] : Targets()) std::puts(name.c_str());
    std::exit(0);
}

[[noreturn]] void WriteSeeds(const std::string& folder) {
    for (int number = 0; const Bytes& seed : chosen.seeds()) {
        engine::Files::WriteAllBytes(folder + "/seed" + std::to_string(number++), seed);
    }
    std::exit(0);
}

}  // namespace

bool Register(const char* name, void (*run)(Input), Seeds (*seeds)(), Mutator mutate) {
    return Targets().emplace(name, Target{run, seeds, mutate}).second;
}

void WatchLog() {
    // An error that is logged in a catch block belongs to an exception that the client has caught.
    const auto watch = [](zevrin::LogLevel, const std::string& text) {
        if (std::current_exception()) ReportException(text.c_str());
    };
    zevrin::Logger::SetObserver(watch, zevrin::LogLevel::Error);
}

}  // namespace fuzz

extern "C" {

[[noreturn]] void __interceptor___cxa_throw(void* error, void* type, void (*destroy)(void*));

/// Records the stack of each exception when it is thrown, because the stack no longer exists when the exception is
/// caught.
[[noreturn]] void NotingThrow(void* error, void* type, void (*destroy)(void*)) asm("__cxa_throw");
void NotingThrow(void* error, void* type, void (*destroy)(void*)) {
    fuzz::lastThrowDepth = backtrace(fuzz::lastThrow.data(), fuzz::lastThrow.size());
    __interceptor___cxa_throw(error, type, destroy);
}

/// The first option avoids false reports from the graphics driver's thread-local memory. The others save time.
const char* __asan_default_options() {
    return "intercept_tls_get_addr=0:detect_stack_use_after_return=0:malloc_context_size=12:"
           "quarantine_size_mb=64:allocator_release_to_os_interval_ms=-1";
}

int LLVMFuzzerInitialize(int* argc, char*** argv) {
    using namespace fuzz;
    const std::span arguments(*argv, static_cast<size_t>(*argc));
    const auto target = Targets().find(std::string(Option(arguments, "--target=")));
    if (target == Targets().end()) ListTargets();
    chosen = target->second;

    static const auto* const runtime = new zevrin::Runtime;  // never destroyed, because libFuzzer exits at any point
    tyrsk::__ClassList::EnsureInitialized();
    if (const auto folder = Option(arguments, "--seed="); !folder.empty()) WriteSeeds(std::string(folder));
    WatchLog();
    return 0;
}

size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t room, unsigned seed) {
    if (!fuzz::chosen.mutate) return LLVMFuzzerMutate(data, size, room);
    const fuzz::Bytes mutant = fuzz::chosen.mutate({data, size}, seed);
    if (mutant.empty() || mutant.size() > room) return LLVMFuzzerMutate(data, size, room);
    std::ranges::copy(mutant, data);
    return mutant.size();
}

int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    try {
        fuzz::chosen.run({data, size});
    } catch (const std::exception& error) {
        fuzz::ReportException(error.what());
    }
    return 0;
}
}
