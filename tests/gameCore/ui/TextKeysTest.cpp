// If a key has no text, the player sees the key. Most of these texts only appear after rare errors, so this test
// searches the source code for all keys.
#include <algorithm>
#include <ranges>
#include <sstream>

#include "engine/system/Files.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/LoadByName.h"
#include "support/core/TestPaths.h"
#include "support/game/GameTest.h"

namespace tyrsk {
namespace {

/// Returns the string literals in a line that are passed to StringConfig, or look like the key of a message.
std::vector<std::string> KeysIn(std::string_view line) {
    std::vector<std::string> keys;
    for (size_t quote = line.find('"'); quote != line.npos; quote = line.find('"', quote + 1)) {
        const std::string_view before = line.substr(0, quote);
        const std::string_view text = line.substr(quote + 1, line.find('"', quote + 1) - quote - 1);
        const bool isKey = before.ends_with("StringConfig::GetValue(") || before.ends_with("GetFormatValue(") ||
                           before.ends_with("TipKey(") || text.starts_with("E_") || text.starts_with("Update_") ||
                           text.starts_with("TipX_");
        if (isKey && IsPlainWord(text)) keys.emplace_back(text);
    }
    return keys;
}

/// Whether the key has a text. The code adds an error number to some keys, so a text for any of the first numbers is
/// enough.
bool HasText(const std::string& key) {
    constexpr int kCodesTried = 10;
    return StringConfig::Contains(key) || std::ranges::any_of(std::views::iota(0, kCodesTried), [&](int code) {
               return StringConfig::Contains(Format("{0}_{1}", key, code));
           });
}

using TextKeysTest = support::GameTest;

TEST_F(TextKeysTest, EveryKeyInTheSourcesHasAText) {
    int found = 0;
    for (const std::string& path : engine::Files::ListBelow(support::SourcePath("src"))) {
        if (!path.ends_with(".cpp")) continue;
        std::istringstream source(engine::Files::ReadAllText(support::SourcePath("src/" + path)));
        for (std::string line; std::getline(source, line);) {
            for (const std::string& key : KeysIn(line)) {
                EXPECT_TRUE(HasText(key)) << "content/texts lacks " << key << " of " << path;
                ++found;
            }
        }
    }
    EXPECT_GT(found, 100) << "the search no longer recognises the keys";
}

}  // namespace
}  // namespace tyrsk
