#include "Zevrin.CoreModule/Logger.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "Zevrin.CoreModule/Errors.h"
#include "support/core/LogCapture.h"

namespace zevrin {
namespace {

using testing::ElementsAre;

TEST(Logger, FormatsOnlyWhileTheLevelIsOn) {
    std::vector<std::string> lines;
    Logger::SetDebugHandler([&](const std::string& text) { lines.push_back(text); });
    Logger::Debug("a{0}b", 5);
    Logger::Debug("{x}");
    Logger::Trace("another level {x}", 1);
    EXPECT_THROW(Logger::Debug("{x}", 1), FormatError);
    Logger::SetDebugHandler(nullptr);
    Logger::Debug("{x}", 1);
    EXPECT_THAT(lines, ElementsAre("a5b", "{x}"));
}

TEST(Logger, ReportsAnExceptionAndThenItsStack) {
    LogCapture log;
    std::vector<std::string> lines;
    Logger::SetErrorHandler([&](const std::string& text) { lines.push_back(text); });
    std::thread([] { Logger::Error(IOError("disk {full}")); }).join();
    Logger::SetErrorHandler(nullptr);

    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0], "IOError: disk {full}\n" + lines[1]);
    EXPECT_THAT(log.TakeErrors(), ElementsAre("IOError: disk {full}"));
}

}  // namespace
}  // namespace zevrin
