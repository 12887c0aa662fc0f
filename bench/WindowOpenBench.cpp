#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <string>
#include <vector>

#include "Figure.h"
#include "Frames.h"
#include "engine/assets/AssetNames.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Engine.h"
#include "gameBase/archives/ABManager.h"
#include "gameCore/ui/GameConfirmBox.h"
#include "gameCore/ui/GameConfirmBoxManager.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/GameViewManager.h"
#include "support/game/PlayTest.h"
#include "support/game/RoleSteps.h"

namespace {

using namespace tyrsk;

struct WindowName {
    std::string name;
    bool isConfirmBox;
};

/// A client that has just entered the game, and has not opened any window.
class FreshClient {
public:
    FreshClient() {
        support::EnterGame(player);
        frames.Run();
    }

    /// Returns all views and confirmation boxes: those that GameUI contains from the start, and those with their own
    /// layout.
    std::vector<WindowName> FindWindows() {
        std::vector<WindowName> windows;
        const auto consider = [&](const Node* node) {
            const bool isConfirmBox = node->Get<GameConfirmBox>();
            if (isConfirmBox || node->Get<GameView>()) windows.push_back({node->Name(), isConfirmBox});
        };
        const Ref<GameUI> ui = GameUI::Instance();
        for (const Node* view : ui->viewManager->viewRoot->Children()) consider(view);
        for (const Node* box : ui->confirmBoxManager->GetNode()->Children()) consider(box);

        ABManager& archives = ABManager::UIInstance();
        for (const auto& file : std::filesystem::recursive_directory_iterator(support::SourcePath("content/layouts"))) {
            const std::string name = file.path().stem(), archive = "ui/" + FoldAssetName(name);
            if (!file.is_regular_file() || !archives.ExistAB(archive)) continue;
            consider(archives.Load(archive)->Load<LayoutTemplate>(name)->InstantiateDormant());
        }
        return windows;
    }

    /// Opens the window and returns the time of the longest frame until it shows the sandbox's replies and all its
    /// pictures are decoded.
    double MillisecondsToOpen(const WindowName& window) {
        const Ref<GameUI> ui = GameUI::Instance();
        double longest = 0;
        for (int frame = 0; frame < kFrames; ++frame) {
            const double start = bench::Worked();
            if (frame == 0) window.isConfirmBox ? ui->OpenConfirmBox(window.name) : ui->OpenView(window.name);
            Engine::Instance().Step(support::Driver::kFrame);
            // A window that needs a parameter refuses to open. Shows it anyway, with the content of its layout.
            if (GameView* view = ui->FindView(window.name); view && (!view->IsOpened() || view->IsClosing()))
                view->DoViewAnimate(true, view->animateType);
            frames.Draw();
            longest = std::max(longest, (bench::Worked() - start) * 1000);
            servers.FinishFrame(player);
        }
        return longest;
    }

private:
    static constexpr int kFrames = 30;

    support::Servers servers;
    support::Player player{servers};
    bench::Frames frames;
};

void WindowOpen(benchmark::State& state) {
    constexpr int kTries = 3;
    for (auto _ : state) {
        double slowest = 0;
        for (const WindowName& window : FreshClient().FindWindows()) {
            // Takes the best of a few tries, because another process can easily slow a single frame down.
            double best = INFINITY;
            for (int tries = 0; tries < kTries && best > slowest; ++tries) {
                best = std::min(best, FreshClient().MillisecondsToOpen(window));
            }
            fmt::print(stderr, "{} opens in {:.1f} ms\n", window.name, best);
            slowest = std::max(slowest, best);
        }
        bench::ReportAtMost("window_open", slowest, 8, "ms");
    }
}
BENCHMARK(WindowOpen)->Name("window_open")->Iterations(1);

}  // namespace
