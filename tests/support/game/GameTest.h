#pragma once

#include <gtest/gtest.h>

#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Any.h"
#include "gameCore/ui/AppGUI.h"
#include "gameCore/ui/GameUI.h"
#include "support/core/TestPaths.h"
#include "support/engine/Driver.h"
#include "support/game/RecordingHotFix.h"

namespace support {

/// Steps until the pending archive loads have answered and the views' animations have ended.
void FinishLoading(Driver& driver);

/// A client before the game, without a network: the packed content, the tables, the texts and AppGUI. Its files and
/// preferences lie in a folder of its own.
class AppTest : public testing::Test, public Driver {
protected:
    AppTest();

    /// Brings GameUI up from "ui/gameui", or from another root such as "gameui_pc".
    void StartGameUI(const std::string& layoutName = "gameui");
    void FinishLoading() { support::FinishLoading(*this); }
    /// Builds a layout of the test's own and steps a frame. Without a parent it goes on a canvas above GameUI.
    engine::Node* Show(std::string_view xml, engine::Node* parent = nullptr);

    static tyrsk::AppGUI& App() { return *tyrsk::AppGUI::Instance(); }
    static tyrsk::GameUI& Ui() { return *tyrsk::GameUI::Instance(); }

    /// Opens a view by name and waits until it stands still. Fails when it does not open.
    tyrsk::GameView* OpenView(const std::string& name, const zevrin::Any& param = {},
                              Target::Where where = Target::Where::current());
    template <class T>
    T* OpenView(const std::string& name, const zevrin::Any& param = {},
                Target::Where where = Target::Where::current()) {
        T* view = dynamic_cast<T*>(OpenView(name, param, where));
        if (!view) Fail(where, name + " is a view of another class");
        return view;
    }

    /// HotFix::Current, unless the test installs a creator of its own before its first use.
    RecordingHotFix hotFix;
    TempFolder userFolder;

private:
    zevrin::Ref<engine::Node> stage;
};

/// The same with GameUI up, as on a map:
///
///     TEST_F(GameTest, SortsTheBag) {
///         OpenView("BagView");
///         Click("整理");
///     }
class GameTest : public AppTest {
protected:
    GameTest() { StartGameUI(); }
};

}  // namespace support
