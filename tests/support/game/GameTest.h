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

/// Steps frames until all archives have loaded and the animations of the views have ended.
void FinishLoading(Driver& driver);

/// A client without GameUI and without a network. It has the packed content, the tables, the texts and AppGUI. It
/// stores its files and settings in its own folder.
class AppTest : public testing::Test, public Driver {
protected:
    AppTest();

    /// Creates GameUI from the layout "ui/gameui", or from another one such as "gameui_pc".
    void StartGameUI(const std::string& layoutName = "gameui");
    void FinishLoading() { support::FinishLoading(*this); }
    /// Creates a layout from the test's own `xml` and steps one frame. Without a parent, the layout is on a canvas
    /// above GameUI.
    engine::Node* Show(std::string_view xml, engine::Node* parent = nullptr);

    static tyrsk::AppGUI& App() { return *tyrsk::AppGUI::Instance(); }
    static tyrsk::GameUI& Ui() { return *tyrsk::GameUI::Instance(); }

    /// Opens a view by name and waits until its animation has ended. Fails if the view does not open.
    tyrsk::GameView* OpenView(const std::string& name, const zevrin::Any& param = {},
                              Target::Where where = Target::Where::current());
    template <class T>
    T* OpenView(const std::string& name, const zevrin::Any& param = {},
                Target::Where where = Target::Where::current()) {
        T* view = dynamic_cast<T*>(OpenView(name, param, where));
        if (!view) Fail(where, name + " is a view of another class");
        return view;
    }

    /// The object that HotFix::Current returns, unless the test installs another creator before the first use of
    /// HotFix.
    RecordingHotFix hotFix;
    TempFolder userFolder;

private:
    zevrin::Ref<engine::Node> stage;
};

/// An AppTest with GameUI, as on a map:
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
