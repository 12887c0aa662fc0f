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

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshRuntime);
    return RUN_ALL_TESTS();
}
