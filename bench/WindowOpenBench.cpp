#include <fmt/core.h>

#include <algorithm>
#include <filesystem>
#include <string>
#include <vector>

#include "Figure.h"
#include "Frames.h"
#include "engine/layout/LayoutTemplate.h"
#include "gameBase/archives/ABManager.h"
#include "gameCore/ui/GameConfirmBox.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "support/game/PlayTest.h"
#include "support/game/RoleSteps.h"

namespace {

using namespace tyrsk;

/// A client that has just entered the game, and has opened nothing.
class FreshClient {
public:
    FreshClient() {
        support::EnterGame(player);
        frames.Run();
    }

    /// The views and confirmation boxes that are pre-placed or have a layout of their own.
    static std::vector<std::string> WindowNames() {
        Node* root = GameUI::Instance()->GetNode();
        for (const auto& file : std::filesystem::recursive_directory_iterator(support::SourcePath("content/layouts"))) {
            const std::string name = file.path().stem(), archive = "ui/" + FoldAssetName(name);
            if (!ABManager::UIInstance().ExistAB(archive) || name.starts_with("gameui")) continue;
            ABManager::UIInstance().Load(archive)->Load<LayoutTemplate>(name)->InstantiateDormant(root);
        }
        std::vector<std::string> names;
        for (const Component* view : root->AllInChildren<GameView>(Inactive::Include)) {
            names.push_back(view->GetNode()->Name());
        }
        for (const Component* box : root->AllInChildren<GameConfirmBox>(Inactive::Include)) {
            names.push_back(box->GetNode()->Name());
        }
        return names;
    }

    /// The longest frame until the window stands still with the sandbox's answers in it.
    double LongestFrameOfOpening(const std::string& name) {
        double longest = 0;
        for (int frame = 0; frame < kFrames; ++frame) {
            const double start = bench::Now();
            if (frame == 0) Open(name);
            frames.Run();
            longest = std::max(longest, (bench::Now() - start) * 1000);
        }
        return longest;
    }

private:
    support::Servers servers;
    support::Player player{servers};
    bench::Frames frames;
};
}
