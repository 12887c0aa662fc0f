/*
 * Checks the helpers of CTools at their edges: component search, layout rectangles, number lists,
 * durations, hashes, flags, interpolation and the search through parent folders. Most expectations
 * compare a result directly; the component and folder tests first set up nodes or real folders.
 */
#include "gameBase/CTools.h"

#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "engine/ui/Label.h"
#include "support/core/TestPaths.h"
#include "support/engine/EngineTest.h"

namespace tyrsk {
namespace {

using CToolsTest = support::EngineTest;

TEST_F(CToolsTest, FindsComponentsByNameAndMeasuresBoxes) {
    Node* root = Show(R"(<Box name="x" size="200 100">
                           <Box active="false"><Text name="X" text="hidden"/></Box>
                           <Text name="x" text="shown" anchor="top right" width="40" height="30" offset="-10 -5"/>
                         </Box>)");
    // Names are compared without regard to case by default, and the search starts at the root
    // itself, whose name x already matches X.
    EXPECT_EQ(CTools::TryGetChildComponent<Box>(root, "X"), Box::Of(root));
    EXPECT_EQ(CTools::TryGetChildComponent<Label>(root, "x")->Text(), "hidden");
    EXPECT_EQ(CTools::TryGetChildComponent<Label>(root, "x", NameComparison::Ordinal)->Text(), "shown");
    // The only label named exactly X lies in an inactive box, and the last argument leaves
    // inactive nodes out.
    EXPECT_EQ(CTools::TryGetChildComponent<Label>(root, "X", NameComparison::Ordinal, false), nullptr);
    // Measured from the parent's lower left corner: 200 - 10 - 40 = 150 across and 100 - 5 - 30 =
    // 65 up.
    EXPECT_EQ(CTools::GetRectInParentSpace(Box::Of(root->Child(1))), (Rect{150, 65, 40, 30}));
}

TEST_F(CToolsTest, ParsesListsOfNumbersAndFormatsDurations) {
    // Pieces that are not numbers, or are empty, are dropped; a list with no number left gives no
    // result at all.
    EXPECT_EQ(CTools::TryParseIntArray(" +1|x||-3"), (std::vector{1, -3}));
    EXPECT_FALSE(CTools::TryParseIntArray("x|y") || CTools::TryParseIntArray(" "));
    // At most two neighbouring units are shown. 90,061,000 ms is a day, an hour, a minute and a
    // second but stops at the hour, and 86,460,000 ms loses its minute because the hour is zero.
    // Half a second still counts as 0秒; only 0 has expired.
    const std::pair<int64_t, const char*> times[] = {
        {90'061'000, "1天1小时"}, {86'460'000, "1天"}, {3'600'000, "1小时"},
        {61'000, "1分钟1秒"},     {500, "0秒"},        {0, "已过期"}};
    for (const auto& [ms, text] : times) EXPECT_EQ(CTools::GetLastTimeString(ms), text);
    EXPECT_EQ(CTools::HashFileNameWithoutExtension("1a仙.B"), (1u * 33 + 34) * 33 + 59);
}

TEST_F(CToolsTest, HandlesFlagsAndFractionsAtTheLimits) {
    // All bits asked for must be set: 6 contains 2 but not both bits of 3, and asking for 0
    // succeeds.
    EXPECT_TRUE(CTools::CheckFlag(6, 2) && CTools::CheckFlag(6, 0) && !CTools::CheckFlag(6, 3));
    // The bit index wraps at 32, so 32 means bit 0 and -1 means bit 31, the only bit set in
    // INT32_MIN.
    EXPECT_TRUE(CTools::TestFlagBitIndex(1, 32) && CTools::TestFlagBitIndex(INT32_MIN, -1));
    EXPECT_EQ(CTools::InverseLerpUnclamped(1, 1, 1), 0);
    // With equal ends there is no range to divide by; a value below them gives the lowest float.
    EXPECT_EQ(CTools::InverseLerpUnclamped(1, 1, 0), std::numeric_limits<float>::lowest());
    EXPECT_EQ(CTools::InverseLerpUnclamped(0, 10, 15), 1.5f);
}

TEST_F(CToolsTest, SearchesParentFoldersUpToTheGivenLevel) {
    const support::TempFolder folder;
    engine::Files::CreateFolder(folder / "configs");
    // Sets the working folder and creates it in one step. The search starts in a/b, which counts
    // as the first level, so configs in the third is found with 3 but not with 2.
    engine::Files::CreateFolder(Platform::Instance().workingFolder = folder / "a/b");
    EXPECT_EQ(CTools::FindUpDirectory("conf*", 3), folder / "configs");
    EXPECT_EQ(CTools::FindUpDirectory("conf*", 2), std::nullopt);
}

}  // namespace
}  // namespace tyrsk
