#include "engine/system/LogOutput.h"

#include <sys/syscall.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstring>

#include "Zevrin.CoreModule/linux/StackFrames.h"

namespace engine {
namespace {

/// Writes to the log without allocating memory, because the process may have crashed while it did so.
void WriteInCrash(const char* prefix, const char* text) {
    char line[320];
    const int size = std::snprintf(line, sizeof line, "%s%s\n", prefix, text);
    [[maybe_unused]] const auto written = write(STDERR_FILENO, line, size_t(size));
}

void OnCrash(int signal, siginfo_t* info, void*) {
    WriteInCrash("crashed: ", sigdescr_np(signal));
    zevrin::DescribeStack(true, [](const char* line, void*) { WriteInCrash("  at ", line); });
    // Now ends the process, because each signal calls this function only once. With `info`, a core dump has the address
    // that the program could not use.
    syscall(SYS_rt_tgsigqueueinfo, getpid(), gettid(), signal, info);
}

void HandleCrashes() {
    struct sigaction action {};
    sigaction(SIGSEGV, nullptr, &action);
    if (action.sa_handler != SIG_DFL) return;  // a sanitizer reports crashes itself

    // After a stack overflow, the handler needs another stack.
    static char stack[64 << 10];
    const stack_t signalStack{.ss_sp = stack, .ss_flags = 0, .ss_size = sizeof stack};
    sigaltstack(&signalStack, nullptr);
    action.sa_sigaction = OnCrash;
    action.sa_flags = SA_SIGINFO | SA_ONSTACK | SA_RESETHAND;
    for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) sigaction(signal, &action, nullptr);
}

}  // namespace

void LogOutput::Open(const std::string&, const std::string& name, const std::string& version) {
    WriteLine(name + " " + version);
    HandleCrashes();
}

std::string LogOutput::Path() {
    return {};
}

void LogOutput::WriteLine(std::string_view line) {
    std::fprintf(stderr, "%.*s\n", int(line.size()), line.data());
}

}  // namespace engine
