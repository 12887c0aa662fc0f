#include "engine/ui/InputField.h"
#include "support/engine/EngineTest.h"

namespace tyrsk {
namespace {

using namespace engine;
class InputSearchTextTest : public support::EngineTest {};

TEST_F(InputSearchTextTest, TheTabKeyAcceptsTheSuggestion) {
    auto* input = Get<InputField>(Show(R"(<SearchInput width="200" SearchSources="abc, abd"/>)"));
    Fill(input, "ab");
    EXPECT_TRUE(Sees("abc"));
    Key(KeyCode::Tab);
    Type("d");
    Key(KeyCode::Tab);
    EXPECT_EQ(input->Text(), "abcd");

    Fill(input, "a");
    Key(KeyCode::Return);
    EXPECT_FALSE(Sees("abc"));
}

}  // namespace
}  // namespace tyrsk
