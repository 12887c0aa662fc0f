#include "gameCore/data/regions/CoinRegion.h"

#include "Zevrin.CoreModule/Events.h"
#include "gameBase/HotFix.h"
#include "gameConfigs/Constants.h"
#include "gameProtocal/tyrsk/Money.h"

namespace tyrsk {

namespace {

void ReportGain(uint8_t coinType, int64_t change) {
    if (change > 0) Raise(CoinGained{coinType, change});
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
    ReportGain(coinType, data.n64ChangeSilver);
}

void CoinRegion::UpdateMoney(const NET_SIS_bag_yuanbao& data) {
    if (!playerMoney) return;
    playerMoney->nBagDiamond = data.nCurYuanBao;
    OnRoleCoinChanged(Constants::ECCT_BagDiamond, data.nChangeYuanBao, data.nCurYuanBao);
    ReportGain(Constants::ECCT_BagDiamond, data.nChangeYuanBao);
}

void CoinRegion::UpdateMoney(const NET_SIS_ware_silver& data) {
    if (!playerMoney) return;
    playerMoney->n64WareSilver = data.nCurSilver;
    ReportGain(Constants::ECCT_Library, data.nChangeSilver);
    OnRoleCoinChanged(Constants::ECCT_Library, data.nChangeSilver, data.nCurSilver);
}

void CoinRegion::UpdateMoney(const NET_SIS_baibao_yuanbao& data) {
    if (!playerMoney) return;
    playerMoney->nBaiBaoYuanBao = data.nCurYuanBao;
    OnRoleCoinChanged(Constants::ECCT_BaiBaoYuanBao, data.nChangeYuanBao, data.nCurYuanBao);
    ReportGain(Constants::ECCT_BaiBaoYuanBao, data.nChangeYuanBao);
}

void CoinRegion::UpdateMoney(const NET_SIS_present_point& data) {
    if (!playerMoney) return;
    playerMoney->nExchangeVolume = data.nCurExVolume;
    OnRoleCoinChanged(Constants::ECCT_ExchangeVolume, data.nChangeExVolume, data.nCurExVolume);
    ReportGain(Constants::ECCT_ExchangeVolume, data.nChangeExVolume);
}

void CoinRegion::UpdateMoney(const NET_SIS_exploits& data) {
    if (!playerMoney) return;
    playerMoney->n32Exploit = data.n32CurExploits;
    playerMoney->nTotalPrestige = data.nTotalPrestige;
    OnRoleCoinChanged(Constants::ECCT_Exploits, data.n32ChangeExploits, data.n32CurExploits);
    ReportGain(Constants::ECCT_Exploits, data.n32ChangeExploits);
}

void CoinRegion::UpdateMoney(const NET_SIS_CurrencyChange& data) {
    if (!playerMoney) return;
    if (data.byType == Constants::ECCT_RechargeGift) {
        playerMoney->nRechargeGift = data.nCurrency;
        ReportGain(data.byType, data.nChangeCurrency);
    }
    OnRoleCoinChanged(data.byType, data.nChangeCurrency, data.nCurrency);
}

void CoinRegion::OnRoleCoinChanged(uint8_t coinType, int64_t coinChangedValue, int64_t currentValue) {
    coinListeners.Notify(&CoinListener::OnRoleCoinChanged, coinType, coinChangedValue);
    HotFix::Call("OnMoneyChange", coinType, currentValue, coinChangedValue);
}

}  // namespace tyrsk
