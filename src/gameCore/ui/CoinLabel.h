#pragma once

#include <cstdint>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/regions/CoinRegion.h"

namespace engine {
class Label;
}

namespace tyrsk {

class StateImage;

/// Shows the player's amount of one currency and updates it on every change: `<CoinLabel coinType="1"/>`.
class CoinLabel : public Component, public CoinRegion::CoinListener {
public:
    void RefreshUI();
    /// `newCoinType` is an ECCT_ code.
    void ChangeCoinType(uint8_t newCoinType);

    void OnRoleCoinDataInited() override { RefreshUI(); }
    void OnRoleCoinChanged(uint8_t, int64_t) override { RefreshUI(); }

private:
    DECLARED(CoinLabel);

    void OnCreate() override;
    void OnStart() override { RefreshUI(); }

    Ref<Label> coinNumText;
    uint8_t coinType = 0;
    Ref<StateImage> coinTypeIcon;
};

}  // namespace tyrsk
