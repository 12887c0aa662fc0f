#include "gameCore/ui/CoinLabel.h"

#include "gameBase/UIKit/StateImage.h"
#include "gameConfigs/Constants.h"
#include "gameCore/data/regions/CoinRegion.h"
#include "gameProtocal/tyrsk/Money.h"
#include "support/game/GameTest.h"

namespace tyrsk {
namespace {

using CoinLabelTest = support::GameTest;

TEST_F(CoinLabelTest, ShowsTheAmountOfTheChosenCurrency) {
    Node* label = Show(R"(<CoinLabel coinType="1"/>)");
    EXPECT_EQ(TextOf(label), "0");
    Cache<CoinRegion>().InitMoney({.nBagDiamond = 7, .n64BagSilver = 500});
    EXPECT_EQ(TextOf(label), "500");
    Cache<CoinRegion>().UpdateMoney(NET_SIS_bag_silver{.n64CurSilver = 380, .n64ChangeSilver = -120});
    EXPECT_EQ(TextOf(label), "380");

    label->Get<CoinLabel>()->ChangeCoinType(Constants::ECCT_BagDiamond);
    EXPECT_EQ(TextOf(label), "7");
    EXPECT_EQ(Get<StateImage>(label)->State(), Constants::ECCT_BagDiamond);
}

}  // namespace
}  // namespace tyrsk
