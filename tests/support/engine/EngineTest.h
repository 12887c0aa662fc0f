#pragma once

#include <gtest/gtest.h>

#include <string_view>

#include "support/engine/Driver.h"

namespace support {

/// A new engine with the theme and the shared layouts. Its tests use the functions of Driver:
///
///     class ToggleTest : public support::EngineTest {};
///     TEST_F(ToggleTest, TurnsOn) {
///         Show(R"(<Toggle name="music" text="音乐"/>)");
///         Click("音乐");
///         EXPECT_TRUE(Get<Toggle>("music")->IsOn());
///     }
class EngineTest : public testing::Test, public Driver {
protected:
    /// Loads the theme. Fixtures with their own content install it in their constructor.
    void SetUp() override;

    /// Creates a layout on a canvas that fills the screen, steps one frame and returns the layout's root.
    engine::Node* Show(std::string_view xml);
    /// Returns the canvas that Show uses.
    engine::Node* Stage();

private:
    zevrin::Ref<engine::Node> stage;
};

}  // namespace support
