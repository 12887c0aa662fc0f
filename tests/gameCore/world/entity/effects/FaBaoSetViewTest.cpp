#include "gameCore/world/entity/companion/FaBaoSetView.h"

#include "gameProtocal/tyrsk/equip/Equip.h"
#include "support/game/DataTest.h"

namespace tyrsk {
namespace {

class TreasureSettings : public support::DataTest {
protected:
    std::shared_ptr<GameItemGrid> grid = std::make_shared<GameItemGrid>(Constants::EICT_Equip, 18);
};

TEST_F(TreasureSettings, SendsOnlyAChange) {
    auto spec = std::make_shared<tagEquipSpec>();
    spec->byUseMagicHp = 30;
    spec->byUseMagicSpirit = 5;
    grid->Init(std::make_shared<tagItem>(Item(77, kSword, 18)), spec);
    FaBaoSetView::SetRoleID(kPlayerId);
    const GameView* view = OpenView("FaBaoSetView", grid);
    Click("保存");
    FinishLoading();
    EXPECT_FALSE(view->IsOpened());

    OpenView("FaBaoSetView", grid);
    Click("FaBaoSetView/mp");
    Click("保存");
    const auto sent = Sent<equip::NET_C2S_MagicWeaponAttack>();
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].nRoleId, kPlayerId);
    EXPECT_EQ(sent[0].n64EquipId, 77);
    EXPECT_EQ(sent[0].byUseMagicHp, 30);
    EXPECT_EQ(sent[0].byUseMagicMp, 50);
    EXPECT_EQ(sent[0].byUseMagicSpirit, 5);
    EXPECT_EQ(spec->byUseMagicMp, 0);
}

TEST_F(TreasureSettings, OpensOnlyForEquipment) {
    grid->Init(Item(78, kHerb, 0));
    for (const Any& param : {Any(), Any(3), Any(grid)}) {
        Ui().OpenView("FaBaoSetView", param);
        FinishLoading();
        const GameView* view = Ui().FindView("FaBaoSetView");
        EXPECT_FALSE(view && view->IsOpened());
    }
}

}  // namespace
}  // namespace tyrsk
