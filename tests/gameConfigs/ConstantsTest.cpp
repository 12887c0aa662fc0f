/*
 * Looks up constants by code, with codes inside and outside the known range. Operator [] gives a
 * default for an unknown code, and that default differs by table, while Find can tell a missing
 * entry from an empty one.
 */
#include "gameConfigs/Constants.h"

#include <gtest/gtest.h>

#include "gameConfigs/StringConfig.h"

namespace tyrsk::Constants {
namespace {

TEST(Constants, UnknownCodesHaveDefaultValues) {
    EXPECT_EQ(ERA_NAMES[136], "饱食度消散");
    EXPECT_EQ(LockStateNames[EBS_Unknown], "可交易");
    EXPECT_EQ(PLAYER_HEAD_ICON[4][ES_Man], 7);
    EXPECT_EQ(ItemQualityColors[2].g, 0xB5 / 255.0f);
    EXPECT_EQ(ECCT_COIN_NAME.Find(0), nullptr);
    EXPECT_EQ(ECCT_COIN_NAME[0], "");
    EXPECT_STREQ(ProfNames.Find(0), "");

    // The last code becomes 0 when it is cut to 32 bits, so it shows that lookups compare the
    // whole value.
    for (const int64_t code : {int64_t(-1), int64_t(137), int64_t(1) << 32}) {
        EXPECT_EQ(ERA_NAMES[code], "");
        EXPECT_EQ(LockStateNames[code], "已绑定");
        EXPECT_EQ(GUILD_TAG_NAME[code], "");
        EXPECT_EQ(ItemQualityColors_Str[code], "#ffffff");
        EXPECT_EQ(ItemQualityColors[code].b, 1);
        EXPECT_EQ(PLAYER_HEAD_ICON[code][ES_Man] + PLAYER_HEAD_ICON[1][code], 0);
    }
}

TEST(Constants, GuildPositionNamesFollowTheTextTable) {
    // Without a loaded text the name is its own key. The second check shows that the text is
    // looked up at each access, not stored once.
    EXPECT_EQ(GUILD_TAG_NAME[EGMP_BangZhu], "E_Guild_1102");
    StringConfig::LoadFromFile("E_Guild_1102:宗主");
    EXPECT_EQ(GUILD_TAG_NAME[EGMP_BangZhu], "宗主");
}

}  // namespace
}  // namespace tyrsk::Constants
