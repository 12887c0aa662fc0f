#include "gameCore/data/regions/CoinRegion.h"

#include "Zevrin.CoreModule/Format.h"
#include "gameBase/HotFix.h"
#include "gameConfigs/Constants.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/GameFloatingTips.h"
#include "gameProtocal/tyrsk/Money.h"

namespace tyrsk {

namespace {

/// The index of the currency's icon in the sprite sheet of rich text.
int32_t SpriteOf(uint8_t coinType) {
    switch (coinType) {
        case Constants::ECCT_BagSilver: return 0;
        case Constants::ECCT_BagBindSilver: return 1;
        case Constants::ECCT_BaiBaoYuanBao: return 2;
        case Constants::ECCT_BagDiamond: return 3;
        case Constants::ECCT_ExchangeVolume: return 4;
        default: return 5;
    }
}

void ShowCoinGain(uint8_t coinType, int64_t change) {
    const auto ui = GameUI::Instance();
    if (change <= 0 || !ui || !ui->floatingTips) return;
    ui->floatingTips->Show(Format("获得<sprite={1}><color=#00F000>{0}", change, SpriteOf(coinType)));
}

}  // namespace

int64_t CoinRegion::GetCoinNum(int32_t coinType) const {
    if (!playerMoney) return 0;
    switch (coinType) {
        case Constants::ECCT_BagSilver: return playerMoney->n64BagSilver;
        case Constants::ECCT_BagDiamond: return playerMoney->nBagDiamond;
        case Constants::ECCT_Library: return playerMoney->n64WareSilver;
        case Constants::ECCT_BaiBaoYuanBao: return playerMoney->nBaiBaoYuanBao;
        case Constants::ECCT_ExchangeVolume: return playerMoney->nExchangeVolume;
        case Constants::ECCT_BagBindSilver: return playerMoney->n64BagBindSilver;
        case Constants::ECCT_Exploits: return playerMoney->n32Exploit;
        case Constants::ECCT_RechargeGift: return playerMoney->nRechargeGift;
        default: return 0;
    }
}

void CoinRegion::TryRequestMoney() {
    if (!playerMoney) RequestInitState(Constants::ERIT_Money);
}

void CoinRegion::InitMoney(const NET_SIS_get_role_init_state_money& data) {
    playerMoney = std::make_shared<NET_SIS_get_role_init_state_money>(data);
    coinListeners.Notify(&CoinListener::OnRoleCoinDataInited);
}

void CoinRegion::UpdateMoney(const NET_SIS_bag_silver& data) {
    if (!playerMoney) return;
    const uint8_t coinType = data.bBind ? Constants::ECCT_BagBindSilver : Constants::ECCT_BagSilver;
    (data.bBind ? playerMoney->n64BagBindSilver : playerMoney->n64BagSilver) = data.n64CurSilver;
    OnRoleCoinChanged(coinType, data.n64ChangeSilver, data.n64CurSilver);
    ShowCoinGain(coinType, data.n64ChangeSilver);
}

void CoinRegion::UpdateMoney(const NET_SIS_bag_yuanbao& data) {
    if (!playerMoney) return;
    playerMoney->nBagDiamond = data.nCurYuanBao;
    OnRoleCoinChanged(Constants::ECCT_BagDiamond, data.nChangeYuanBao, data.nCurYuanBao);
    ShowCoinGain(Constants::ECCT_BagDiamond, data.nChangeYuanBao);
}

void CoinRegion::UpdateMoney(const NET_SIS_ware_silver& data) {
    if (!playerMoney) return;
    playerMoney->n64WareSilver = data.nCurSilver;
    ShowCoinGain(Constants::ECCT_Library, data.nChangeSilver);
    OnRoleCoinChanged(Constants::ECCT_Library, data.nChangeSilver, data.nCurSilver);
}

void CoinRegion::UpdateMoney(const NET_SIS_baibao_yuanbao& data) {
    if (!playerMoney) return;
    playerMoney->nBaiBaoYuanBao = data.nCurYuanBao;
    OnRoleCoinChanged(Constants::ECCT_BaiBaoYuanBao, data.nChangeYuanBao, data.nCurYuanBao);
    ShowCoinGain(Constants::ECCT_BaiBaoYuanBao, data.nChangeYuanBao);
}

void CoinRegion::UpdateMoney(const NET_SIS_present_point& data) {
    if (!playerMoney) return;
    playerMoney->nExchangeVolume = data.nCurExVolume;
    OnRoleCoinChanged(Constants::ECCT_ExchangeVolume, data.nChangeExVolume, data.nCurExVolume);
    ShowCoinGain(Constants::ECCT_ExchangeVolume, data.nChangeExVolume);
}

void CoinRegion::UpdateMoney(const NET_SIS_exploits& data) {
    if (!playerMoney) return;
    playerMoney->n32Exploit = data.n32CurExploits;
    playerMoney->nTotalPrestige = data.nTotalPrestige;
    OnRoleCoinChanged(Constants::ECCT_Exploits, data.n32ChangeExploits, data.n32CurExploits);
    ShowCoinGain(Constants::ECCT_Exploits, data.n32ChangeExploits);
}

void CoinRegion::UpdateMoney(const NET_SIS_CurrencyChange& data) {
    if (!playerMoney) return;
    if (data.byType == Constants::ECCT_RechargeGift) {
        playerMoney->nRechargeGift = data.nCurrency;
        ShowCoinGain(data.byType, data.nChangeCurrency);
    }
    OnRoleCoinChanged(data.byType, data.nChangeCurrency, data.nCurrency);
}

void CoinRegion::OnRoleCoinChanged(uint8_t coinType, int64_t coinChangedValue, int64_t currentValue) {
    coinListeners.Notify(&CoinListener::OnRoleCoinChanged, coinType, coinChangedValue);
    if (const auto hotFix = HotFix::Current()) {
        hotFix->InvokeMainMethod("OnMoneyChange", coinType, currentValue, coinChangedValue);
    }
}

}  // namespace tyrsk
