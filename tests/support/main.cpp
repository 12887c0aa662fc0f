#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <optional>

#include "Zevrin.CoreModule/Runtime.h"
#include "support/core/EndTests.h"

namespace {

/// Creates a new runtime for each test, so that no singleton survives a test.
class FreshRuntime : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { runtime.emplace(); }
    void OnTestEnd(const testing::TestInfo&) override { runtime.reset(); }

    std::optional<zevrin::Runtime> runtime;
};

}  // namespace

/// With this interceptor, the sanitizer sometimes misreads the thread-local memory of the graphics driver, and then
/// crashes in its leak check.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshRuntime);
    support::EndTests(RUN_ALL_TESTS());
}
