#include "Zevrin.CoreModule/System.h"

#include <windows.h>

#include <string>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Paths.h"

namespace zevrin {
namespace {

// A FILETIME counts units of 100 ns since the year 1601.
constexpr int64_t kUnitsPerSecond = 10'000'000;
constexpr int64_t kSecondsBefore1970 = 11'644'473'600;

FILETIME ToFileTime(int64_t unixTime) {
    const int64_t units = (unixTime + kSecondsBefore1970) * kUnitsPerSecond;
    return {static_cast<DWORD>(units), static_cast<DWORD>(units >> 32)};
}

int64_t ToUnixTime(FILETIME time) {
    const int64_t units = int64_t{time.dwHighDateTime} << 32 | time.dwLowDateTime;
    return units / kUnitsPerSecond - kSecondsBefore1970;
}

}  // namespace

std::string System::ProgramPath() {
    std::wstring path(MAX_PATH, 0);
    // A longer path fills the whole text.
    while (GetModuleFileNameW(nullptr, path.data(), path.size()) == path.size()) path.resize(path.size() * 2);
    path.resize(path.find(L'\0'));
    if (path.empty()) throw IOError(Format("Cannot find the running program: {0}", GetLastError()));
    return Paths::FromNative(path);
}

std::string System::StackTrace() {
    constexpr int kMaxFrames = 24;
    void* frames[kMaxFrames];
    const int count = CaptureStackBackTrace(1, kMaxFrames, frames, nullptr);
    const auto* const program = reinterpret_cast<const char*>(GetModuleHandleW(nullptr));
    std::string trace;
    // The offsets in the program's file. addr2line finds their lines.
    for (int i = 0; i < count; ++i) trace += Format("  at {0:X}\n", static_cast<const char*>(frames[i]) - program);
    return trace;
}

int64_t System::ZoneOffset(int64_t time) {
    const FILETIME utc = ToFileTime(time);
    SYSTEMTIME utcDate, localDate;
    DYNAMIC_TIME_ZONE_INFORMATION zone;
    TIME_ZONE_INFORMATION yearsZone;  // the rules for summer time may differ from year to year
    FILETIME local;
    GetDynamicTimeZoneInformation(&zone);
    const bool known =
        FileTimeToSystemTime(&utc, &utcDate) && GetTimeZoneInformationForYear(utcDate.wYear, &zone, &yearsZone) &&
        SystemTimeToTzSpecificLocalTime(&yearsZone, &utcDate, &localDate) && SystemTimeToFileTime(&localDate, &local);
    return known ? ToUnixTime(local) - time : 0;
}

void System::PreferHugePages(void*, size_t) {
    // Windows reserves huge pages for programs with a special right.
}

}  // namespace zevrin
