/*
 * Fixes how the rich text parser turns source text into items with colours, links, sprites and
 * gaps. Tags that it cannot read must stay visible as text, and those it can read must vanish from
 * the plain text. The tests parse short sources and compare the plain text or the fields of the
 * items.
 */
#include "engine/text/RichText.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

RichText Parse(std::string_view source) {
    RichText text;
    text.Parse(source);
    return text;
}

TEST(RichText, BrokenTagsShowAsText) {
    for (const char* source : {"a<b", "1 < 2 > 0", "<color=#12345>x", "<color=mauve>x", "<color>", "<color=red", "<>",
                               "<sprite=-1>", "<sprite=abc>", "<sprite=99999999999>", "<space=nan>", "<size=40>hi"}) {
        EXPECT_EQ(Parse(source).Plain(), source);
    }
    // The first bracket starts no tag and stays, the surplus closing tag vanishes, and the two
    // characters of the line end become one.
    EXPECT_EQ(Parse("<<u>x</u></color>\r\n").Plain(), "<x\n");
    // Text from AsWritten must not form a tag, even together with the characters around it.
    EXPECT_EQ(Parse("<u>" + AsWritten("<u") + ">" + AsWritten("</link><")).Plain(), "<u></link><");
    // Each of the three invalid bytes becomes its own replacement character.
    EXPECT_EQ(Parse("a\xff\xe4\xb8").Plain(), "a\uFFFD\uFFFD\uFFFD");
}

TEST(RichText, ColourTagsCanBeNestedAndLeftOpen) {
    const RichText text = Parse("a<color=#00F000>b<COLOR=\"#f008\">c</color>d</color>e<color=white>f");
    // Colours are RGBA. Six digits get full opacity, and short forms double each digit, so f008
    // becomes ff000088. No value means that no colour tag is open.
    const std::optional<uint32_t> expected[] = {{}, 0x00f000ff, 0xff000088, 0x00f000ff, {}, 0xffffffff};
    ASSERT_EQ(text.items.size(), std::size(expected));
    for (size_t i = 0; i < text.items.size(); ++i) EXPECT_EQ(text.items[i].color, expected[i]) << i;

    std::string deep;
    for (int i = 0; i < 100; ++i) deep += "<color=#111111>";
    // Even below 100 open tags, the closing tag ends just the red one.
    EXPECT_EQ(Parse(deep + "<color=red></color>x").items[0].color, 0x111111ffu);
}

TEST(RichText, LinksSpritesAndGapsKnowTheirPositionInTheSource) {
    const RichText text = Parse("<link=openui Bag><u>剑</u></link><sprite=12><space=80>");
    ASSERT_EQ(text.items.size(), 3u);
    EXPECT_EQ(text.links.at(text.items[0].link).id, "openui Bag");
    EXPECT_TRUE(text.items[0].underline);
    EXPECT_EQ(text.items[1].link, -1);
    EXPECT_EQ(text.items[1].sprite, 12);
    EXPECT_EQ(text.items[1].end - text.items[1].begin, std::string_view("<sprite=12>").size());
    EXPECT_EQ(text.items[2].space, 80);
    EXPECT_EQ(Parse("<space=-80>").items.at(0).space, 0);
}

}  // namespace
}  // namespace engine
