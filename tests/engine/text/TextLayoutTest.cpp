/*
 * Tests how text is broken into lines, measured, shortened and searched for positions, and how the
 * font draws glyphs. The layout tests set a source, arrange it at a width and compare lines, sizes
 * or hits. Their expected values follow from the character size named at the fixture. The font
 * tests look at the rendered pixels instead.
 */
#include "engine/text/TextLayout.h"

#include <gtest/gtest.h>

#include "Zevrin.CoreModule/Utf16.h"
#include "engine/text/Font.h"

namespace engine {
namespace {

/// Texts have the size 20. A Chinese character is then 20 wide, and a line 30 high.
class TextLayoutTest : public testing::Test {
protected:
    void Set(std::string_view source) { layout.SetText(font, source, true, {.size = 20, .lineSpacing = 1.5f}); }

    std::string Wrapped(float width) {
        layout.Arrange(width, width, 0);
        std::string shown;
        for (const TextLayout::Line& line : layout.Lines()) {
            if (line.begin > 0) shown += '|';
            for (size_t i = line.begin; i < line.end; ++i) zevrin::AppendUtf8(shown, layout.Text().items[i].character);
        }
        return shown;
    }

    Font font;
    TextLayout layout;
};

TEST_F(TextLayoutTest, BreaksLinesByTheRulesOfTheLanguage) {
    // At width 80 four Chinese characters fit, but a comma may not begin a line, so the character
    // before it moves down too. An opening bracket may not end a line. A number moves down as a
    // whole if it fits there and is split otherwise. Width 0 still puts one character on each
    // line.
    const struct {
        const char* source;
        float width;
        const char* lines;
    } cases[] = {
        {"天地玄黄宇宙", 80, "天地玄黄|宇宙"},
        {"天地玄黄，宇宙", 80, "天地玄|黄，宇宙"},
        {"天\uFFFF\U0001F1E6\U0001F1E7", 1000, "天\uFFFF\U0001F1E6\U0001F1E7"},
        {"天地玄（黄）", 80, "天地玄|（黄）"},
        {"sword and shield", 110, "sword and |shield"},
        {"获得12345678", 100, "获得|12345678"},
        {"0000000000", 75, "000000|0000"},
        {"天\n\n地\n", 80, "天\n|\n|地\n"},
        {"天地", 0, "天|地"},
    };
    for (const auto& c : cases) {
        Set(c.source);
        EXPECT_EQ(Wrapped(c.width), c.lines);
    }
}

TEST_F(TextLayoutTest, MeasuresWithoutTagsOrAFinalLineBreak) {
    Set("<color=red>天地</color><space=80>玄\r\n黄\r\n");
    // The first line is 40 for two characters, 80 for the gap and 20 for the last one. Two lines
    // of 30 make 60, as the final break adds none.
    EXPECT_EQ(layout.Measure(), glm::vec2(140, 60));
    EXPECT_EQ(layout.Measure(140), glm::vec2(140, 60));
    // One unit less pushes the last character of the first line down, which makes three lines.
    EXPECT_EQ(layout.Measure(139).y, 90);
    Set("天<space=999><space=999>地");
    EXPECT_EQ(layout.Measure(80).y, 60) << "a gap ends a line as blanks do";
    Set("");
    EXPECT_EQ(layout.Measure(), glm::vec2(0));
}

TEST_F(TextLayoutTest, EllipsisEndsOnlyATextThatIsTooLong) {
    Set("天地玄黄宇宙洪荒");
    // Eight characters just fill two lines of four, so nothing may change. Ellipsize alters the
    // text itself, so this case has to come before the one that shortens it.
    layout.Ellipsize(font, 80, 2);
    EXPECT_EQ(Wrapped(80), "天地玄黄|宇宙洪荒");
    layout.Ellipsize(font, 60, 2);
    EXPECT_EQ(Wrapped(60), "天地玄|黄宇…");
}

TEST_F(TextLayoutTest, FindsLinksAndGapsAcrossAlignedLines) {
    Set("天地<link=7>玄黄</link>宇");
    // Three characters fill the first line. The other two are aligned to the right, so the second
    // line begins at 20 and the link's part of it ends at 40.
    layout.Arrange(60, 60, 1);
    for (const glm::vec2 inside : {glm::vec2(50, 15), glm::vec2(30, 45)}) {
        ASSERT_NE(layout.LinkAt(inside), nullptr);
        EXPECT_EQ(*layout.LinkAt(inside), "7");
    }
    for (const glm::vec2 outside : {glm::vec2(10, 45), glm::vec2(50, 45), glm::vec2(50, -1), glm::vec2(30, 61)}) {
        EXPECT_EQ(layout.LinkAt(outside), nullptr);
    }
    // Five characters have six gaps. The offset of 3 is less than half a character, so the nearest
    // gap stays the same.
    for (size_t gap = 0; gap <= 5; ++gap) EXPECT_EQ(layout.GapAt(layout.GapPosition(gap) + glm::vec2(3, 5)), gap);
}

TEST(Font, AnOutlineSurroundsTheGlyphAndAMissingFileIsReported) {
    const Font font;
    const GlyphImage plain = font.RenderLine("剑气", 32);
    const GlyphImage grown = font.RenderLine("剑气", 32, 2);
    ASSERT_GT(plain.width, 48);
    // An outline of 2 adds 2 on both sides, and rounding may change the sum by 1.
    EXPECT_NEAR(grown.width, plain.width + 4, 1);
    for (int y = 0; y < plain.height; ++y) {
        for (int x = 0; x < plain.width; ++x) {
            // The offsets left and top bring both images to the same origin. The outlined one must
            // cover at least as much at every pixel of the plain one.
            ASSERT_GE(grown.At(x + plain.left - grown.left, y + grown.top - plain.top), plain.At(x, y));
        }
    }
    EXPECT_THROW(Font("no-such-font.ttf"), std::runtime_error);
}

TEST(Font, AnEmojiHasItsOwnColoursAndNoSeparateSkinTone) {
    const Font font;
    const GlyphImage thumb = font.Render(U'👍', 32);
    EXPECT_NEAR(thumb.width, font.Advance(U'👍') * 32, 1);
    // Pixels are stored row by row, so the middle is half the height times the width, plus half
    // the width.
    const Color32 middle = thumb.colors.at(static_cast<size_t>(thumb.height / 2 * thumb.width + thumb.width / 2));
    EXPECT_GT(middle.r, middle.b + 100) << "yellow";
    EXPECT_EQ(font.Advance(U'\U0001F3FD'), 0);
    EXPECT_TRUE(font.Render(U'\U0001F3FD', 32).colors.empty());
}

}  // namespace
}  // namespace engine
