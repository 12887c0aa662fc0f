#include "engine/system/Installation.h"

#include <gmock/gmock.h>
#include <sys/inotify.h>
#include <unistd.h>

#include <functional>

#include "engine/system/Files.h"
#include "support/core/TestPaths.h"

namespace engine {
namespace {

/// Returns the names of the files that were deleted or moved away from `folder` during `action`, even if only for a
/// moment.
std::vector<std::string> NamesThatLeave(const std::string& folder, const std::function<void()>& action) {
    const int watch = inotify_init1(IN_NONBLOCK);
    inotify_add_watch(watch, folder.c_str(), IN_MOVED_FROM | IN_DELETE);
    action();
    alignas(inotify_event) char events[4096];
    const ssize_t length = read(watch, events, sizeof events);
    close(watch);
    std::vector<std::string> names;
    for (ssize_t at = 0; at < length;) {
        const auto* event = reinterpret_cast<const inotify_event*>(events + at);
        names.emplace_back(event->name);
        at += static_cast<ssize_t>(sizeof *event + event->len);
    }
    return names;
}

// Windows cannot do this: there, the program's file is missing between two steps.
TEST(LinuxInstallationTest, TheReplacedProgramIsNeverMissing) {
    const support::TempFolder folder;
    Files::WriteAllText(folder / "program", "old");
    Files::WriteAllText(folder / "next/program", "new");
    const auto replace = [&] { Installation::Replace(folder / "next/program", folder / "program"); };
    EXPECT_THAT(NamesThatLeave(folder.Path(), replace), testing::Not(testing::Contains("program")));
    EXPECT_EQ(Files::ReadAllText(folder / "program"), "new");
}

}  // namespace
}  // namespace engine
