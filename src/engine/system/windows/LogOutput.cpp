#include "engine/system/LogOutput.h"

#include <fcntl.h>
#include <io.h>
#include <windows.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <utility>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Paths.h"
#include "Zevrin.CoreModule/windows/CodeAddress.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

using zevrin::Format;
using zevrin::Paths::ToNative;

constexpr int64_t kMaxBytes = 4 << 20;
/// The largest number of clients that can have a log at the same time.
constexpr int kMaxClients = 16;
constexpr int kMaxFrames = 48;

std::mutex mutex;
std::string program;  ///< the name and the version
std::string name;     ///< the path without ".log"
int logFile = -1;

/// Sends the log to this file from now on. Also redirects the standard error stream to the file, because libraries and
/// the C++ runtime report fatal errors there. Returns false if another process writes to this file.
bool Redirect(const std::string& path) {
    const HANDLE handle = CreateFileW(ToNative(path).c_str(), FILE_APPEND_DATA | SYNCHRONIZE,
                                      FILE_SHARE_READ | FILE_SHARE_DELETE, nullptr, OPEN_ALWAYS, 0, nullptr);
    if (handle == INVALID_HANDLE_VALUE) return false;
    const int previous = std::exchange(logFile, _open_osfhandle(intptr_t(handle), _O_APPEND | _O_BINARY));
    if (previous >= 0) _close(previous);
    if (_fileno(stderr) >= 0) _dup2(logFile, _fileno(stderr));
    return true;
}

void Write(std::string_view line) {
    SYSTEMTIME now;
    GetLocalTime(&now);
    const std::string text = Format("{0:D2}:{1:D2}:{2:D2} {3}\r\n", now.wHour, now.wMinute, now.wSecond, line);
    _write(logFile, text.data(), unsigned(text.size()));
}

/// Each file begins with this line, because players may send only the newest one.
void WriteHeading() {
    SYSTEMTIME now;
    GetLocalTime(&now);
    OSVERSIONINFOW windows{.dwOSVersionInfoSize = sizeof windows};
    GetVersionExW(&windows);
    Write(Format("---- {0}-{1:D2}-{2:D2}: {3}, Windows {4}.{5}.{6} ----", now.wYear, now.wMonth, now.wDay, program,
                 windows.dwMajorVersion, windows.dwMinorVersion, windows.dwBuildNumber));
}

void WriteCrash(const std::string& reason, CONTEXT context) {
    Write("crashed: " + reason);
    for (int frame = 0; frame < kMaxFrames && context.Rip; ++frame) {
        const auto* const address = reinterpret_cast<const void*>(context.Rip);
        Write("  at " + (frame == 0 ? zevrin::DescribeCode(address) : zevrin::DescribeCall(address)));
        DWORD64 base = 0;
        if (RUNTIME_FUNCTION* function = RtlLookupFunctionEntry(context.Rip, &base, nullptr)) {
            void* handler = nullptr;
            DWORD64 establisher = 0;
            RtlVirtualUnwind(0, base, context.Rip, function, &context, &handler, &establisher, nullptr);
        } else {  // a function that calls no others
            context.Rip = *reinterpret_cast<DWORD64*>(context.Rsp);
            context.Rsp += sizeof(DWORD64);
        }
    }
}

LONG CALLBACK OnException(EXCEPTION_POINTERS* exception) {
    WriteCrash(Format("exception {0:X}", exception->ExceptionRecord->ExceptionCode), *exception->ContextRecord);
    return EXCEPTION_CONTINUE_SEARCH;
}

void OnAbort(int) {
    CONTEXT context;
    RtlCaptureContext(&context);
    WriteCrash("aborted", context);
    std::_Exit(EXIT_FAILURE);
}

}  // namespace

void LogOutput::Open(const std::string& folder, const std::string& fileName, const std::string& version) {
    program = fileName + " " + version;
    Files::CreateFolder(folder);
    // Gives the stream a file number, which a program without a terminal lacks. Under Wine this fails, and the log
    // then lacks what libraries write to stderr.
    std::freopen("NUL", "w", stderr);
    for (int client = 1; client <= kMaxClients; ++client) {
        name = folder + "/" + fileName + (client == 1 ? "" : Format("-{0}", client));
        if (Redirect(name + ".log")) break;
    }
    if (logFile >= 0) WriteHeading();
    ULONG crashStack = 64 << 10;
    SetThreadStackGuarantee(&crashStack);  // OnException needs it after a stack overflow
    SetUnhandledExceptionFilter(OnException);
    std::signal(SIGABRT, OnAbort);
}

std::string LogOutput::Path() {
    return logFile < 0 ? "" : name + ".log";
}

void LogOutput::WriteLine(std::string_view line) {
    const std::lock_guard lock(mutex);
    if (logFile < 0) return;  // no file could be created
    if (_filelengthi64(logFile) > kMaxBytes) {
        MoveFileExW(ToNative(Path()).c_str(), ToNative(name + ".old.log").c_str(), MOVEFILE_REPLACE_EXISTING);
        if (Redirect(Path())) WriteHeading();  // fails while another program keeps the file under its old name
    }
    Write(line);
}

}  // namespace engine
