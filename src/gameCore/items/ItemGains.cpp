// Shows what the player gains: floating tips, sounds, and the reminder to use a new item.

#include "Zevrin.CoreModule/Events.h"
#include "Zevrin.CoreModule/Format.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/CoinRegion.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/ui/GameAudioManager.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/GameFloatingTips.h"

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

std::string GainText(const config::ItemTmpl& tmpl, std::optional<int32_t> count) {
    const std::string color = Constants::ItemQualityColors_Str[tmpl.quality];
    return count ? Format("你获得了<color=#00F000>{0}</color>个<color={1}>[{2}]", *count, color, tmpl.name)
                 : Format("你获得了<color={0}>[{1}]", color, tmpl.name);
}

}  // namespace

ON(CoinGained) {
    const auto ui = GameUI::Instance();
    if (!ui || !ui->floatingTips) return;
    ui->floatingTips->Show(Format("获得<sprite={1}><color=#00F000>{0}", event.amount, SpriteOf(event.coinType)));
}

ON(ItemGained) {
    const config::ItemTmpl* tmpl = event.slot->tmpl();
    const auto ui = GameUI::Instance();
    if (!tmpl || !ui || !ui->floatingTips) return;
    ui->floatingTips->Show(tmpl->icon, GainText(*tmpl, event.count));
    GameAudioManager::Instance().PlayUIAudio(tmpl->acquireSound);
    if (event.slot->container == Constants::EICT_Bag && Cache<ItemRegion>().IsNeedRemindUseItem(*event.slot))
        ui->ShowUseItemRemind(event.slot);
}

ON(RecyclingRequested) {
    GameAudioManager::Instance().PlayUIAudio("recycle");
}

}  // namespace tyrsk
