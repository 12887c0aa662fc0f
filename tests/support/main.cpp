#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <optional>

#include "Zevrin.CoreModule/Runtime.h"

namespace {

/// Gives every test a runtime of its own, so that no single instance is carried from one test to the next.
class FreshRuntime : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { runtime.emplace(); }
    void OnTestEnd(const testing::TestInfo&) override { runtime.reset(); }

    std::optional<zevrin::Runtime> runtime;
};

}  // namespace

/// The sanitizer misreads the thread-local blocks of the graphics driver now and then, and crashes in its leak check.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshRuntime);
    return RUN_ALL_TESTS();
}
