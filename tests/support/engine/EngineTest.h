#pragma once

#include <gtest/gtest.h>

#include <string_view>

#include "support/engine/Driver.h"

namespace support {

/// A fresh engine with the theme and the shared pieces, and a Driver's means to play it:
///
///     class ToggleTest : public support::EngineTest {};
///     TEST_F(ToggleTest, TurnsOn) {
///         Show(R"(<Toggle name="music" text="音乐"/>)");
///         Click("音乐");
///         EXPECT_TRUE(Get<Toggle>("music")->IsOn());
///     }
class EngineTest : public testing::Test, public Driver {
protected:
    /// Reads the theme. A fixture with content of its own installs that in its constructor.
    void SetUp() override;

    /// Builds a layout on a canvas that fills the screen, steps a frame and returns the layout's root.
    engine::Node* Show(std::string_view xml);
    /// The canvas that Show builds on.
    engine::Node* Stage();

private:
    zevrin::Ref<engine::Node> stage;
};

}  // namespace support
