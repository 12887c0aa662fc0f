#include "gameCore/ui/CoinLabel.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameCore/data/regions/CoinRegion.h"

namespace tyrsk {

COMPONENT(CoinLabel, Component) {
    FIELD(coinNumText, coinType);
    OPTIONAL(coinTypeIcon);
}

void CoinLabel::OnCreate() {
    Cache<CoinRegion>().AddCoinListener(this);
}

void CoinLabel::RefreshUI() {
    coinNumText->SetText(std::to_string(Cache<CoinRegion>().GetCoinNum(coinType)));
    if (coinTypeIcon) coinTypeIcon->SetState(coinType);
}

void CoinLabel::ChangeCoinType(uint8_t newCoinType) {
    coinType = newCoinType;
    RefreshUI();
}

}  // namespace tyrsk
