#include <gmock/gmock.h>

#include <map>
#include <regex>
#include <set>
#include <sstream>

#include "Zevrin.CoreModule/Paths.h"
#include "engine/system/Files.h"
#include "support/game/GameTest.h"

namespace {

using engine::Files;

/// Windows that only a hot-fix module can provide.
const std::set<std::string> kHotFixViews = {"EquipRepairView", "EquipView", "FaBaoView", "RoleSKillView"};

/// Names of windows, each with the place where it was found ("file:line").
using Names = std::map<std::string, std::string>;

/// Searches the files below `folder` for `pattern`, and adds the first group of each match to `names`. Skips lines
/// without `hint`.
void Collect(Names& names, const std::string& folder, const char* hint, const char* pattern) {
    const std::regex regex(pattern);
    for (const std::string& path : Files::ListBelow(support::SourcePath(folder))) {
        std::istringstream file(Files::ReadAllText(support::SourcePath(folder + "/" + path)));
        std::string line;
        for (int number = 1; std::getline(file, line); ++number) {
            line = line.substr(0, line.find("// "));
            if (line.find(hint) == std::string::npos) continue;
            for (std::sregex_iterator match(line.begin(), line.end(), regex), end; match != end; ++match)
                names.emplace((*match)[1], folder + "/" + path + ":" + std::to_string(number));
        }
    }
}

Names Mentioned() {
    Names names;
    for (const char* folder : {"src/gameCore", "content/tables"})
        Collect(names, folder, "View", R"re("([A-Z]\w*View)[":])re");
    for (const char* folder : {"src", "content/hotfix"})
        Collect(names, folder, "Open", R"re((?:GameUI::Open|Open\w*View|OpenConfirmBox)\("(\w+)[":])re");
    Collect(names, "content/layouts", "Open", R"re(Open(?:\w*View|ConfirmBox)\('?(\w+))re");
    for (const char* folder : {"content/tables", "content/texts"})
        Collect(names, folder, "view:", R"re(view: *(\w+))re");
    names.erase("GameView");  // The base class is named in an error message.
    return names;
}

/// Returns the names of all layouts, and of the views inside them.
Names Built() {
    Names names;
    for (const std::string& path : Files::ListBelow(support::SourcePath("content/layouts")))
        names.emplace(zevrin::Paths::Stem(path), path);
    Collect(names, "content/layouts", "name=", R"re(\bname="([A-Z]\w+)")re");
    return names;
}

TEST(ViewNames, EveryMentionedViewHasALayout) {
    const Names mentioned = Mentioned(), built = Built();
    for (const auto& [name, place] : mentioned) {
        EXPECT_TRUE(built.contains(name) || kHotFixViews.contains(name)) << place << ": there is no view " << name;
    }
    // Checks that each search has found something: these names are in the sources, in a layout and in a table.
    for (const char* name : {"GameCostConfirmBox", "WorldMapView", "RechargeView"})
        EXPECT_TRUE(mentioned.contains(name)) << name;
    for (const std::string& name : kHotFixViews) EXPECT_TRUE(mentioned.contains(name) && !built.contains(name)) << name;
}

}  // namespace
