#include "gameConfigs/Constants.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "sandbox/world/Role.h"
#include "support/game/PlayTest.h"
#include "support/game/RoleSteps.h"
#include "support/game/WorldTest.h"

namespace {

using namespace support;
using namespace tyrsk;

TEST_F(PlayTest, WearsATreasureSetsItAndTakesItOff) {
    const sandbox::Role& role = EnterGame(*this);
    ClickThrough(*this, "playerHead/portrait");
    const int before = std::stoi(TextOf("equipPage/score"));
    ClickThrough(*this, "treasure2");
    ClickThrough(*this, "ItemSelectView/青冥飞剑");
    WaitUntil("the rating has risen", [&] { return std::stoi(TextOf("equipPage/score")) > before; });
    EXPECT_NE(role.look.sAvatarEquipBase.AvatarEquip[5].dw_data_id, 0);
    SavePicture("play-equipment");

    Click("fabaoTab");
    ClickThrough(*this, "fabaoPage/设置");
    Click("FaBaoSetView/hp");
    const std::string threshold = TextOf("FaBaoSetView/textHp");
    EXPECT_NE(threshold, "0%");
    ClickThrough(*this, "保存");
    WaitFor("fabaoPage/" + threshold);

    Click("equipTab");
    DoubleClick("treasure2");
    WaitUntil("the rating is back", [&] { return std::stoi(TextOf("equipPage/score")) == before; });
    Click("fabaoTab");
    EXPECT_TRUE(Sees("还没有穿戴法宝"));
}

TEST_F(PlayTest, DressesRenamesAndBanishesADisciple) {
    const sandbox::Role& leader = EnterGame(*this);
    const sandbox::Role& disciple = *leader.disciples.at(0);
    ClickThrough(*this, "playerHead/portrait");
    Click("RoleInfoView/next");
    ClickThrough(*this, "ring1");
    ClickThrough(*this, "ItemSelectView/赤铜戒");
    WaitFor("ring1/icon");
    EXPECT_FALSE(Cache<ItemRegion>().GetItemGrid(Constants::EICT_Equip, Constants::EEP_Finger1)->item());

    ClickThrough(*this, "改名");
    Fill("MessageInputBoxView/content", "林小满");
    ClickThrough(*this, "确定");
    WaitFor("RoleInfoView/林小满");
    EXPECT_EQ(disciple.name, "林小满");
    SavePicture("play-disciple");

    ClickThrough(*this, "放逐");
    ClickThrough(*this, "确定");
    WaitUntilGone("RoleInfoView");
    EXPECT_EQ(std::ranges::count(leader.disciples, &disciple), 0);
}

TEST_F(PlayTest, DevoursByHandAndByRule) {
    constexpr int32_t kOre = 10106, kDust = 10108, kRing = 9000901;
    const auto held = [](int32_t id) { return Cache<ItemRegion>().GetTotalItemNumByTmplId(Constants::EICT_Bag, id); };
    EnterGame(*this);
    ClickThrough(*this, "btnDevourView");
    Click("赤铜戒");
    Click("btnDevour");
    WaitUntil("the ring is dust", [&] { return held(kRing) == 0 && held(kDust) == 1; });
    EXPECT_FALSE(Sees("DevourView/赤铜戒"));

    Click("DevourView/材料");
    Click("编辑规则");
    Click("玄铁矿");
    Click("退出编辑");
    ClickThrough(*this, "查看规则");
    Click("包括未绑定的物品");
    SavePicture("play-devour");
    Click("按规则吞噬");
    WaitUntil("the ore is dust", [&] { return held(kOre) == 0 && held(kDust) > 1; });
}

}  // namespace
