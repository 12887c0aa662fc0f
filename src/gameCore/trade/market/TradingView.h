#pragma once

#include "gameCore/items/HeldItem.h"
#include "gameCore/ui/GameView.h"

namespace tyrsk {

class TabView;
class TradingBrowsePage;
class TradingPutawayPage;

/// The market: a page to buy on and a page to sell on. With a bag slot as its parameter it opens on the second.
class TradingView : public GameView {
public:
    static void Show(std::shared_ptr<GameItemGrid> offered);

    Ref<TradingBrowsePage> browsePage;
    Ref<TradingPutawayPage> putawayPage;

private:
    DECLARED(TradingView);

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override;
    void OnClosed() override;
    bool OnViewEvent(const std::string& eventType, const Any& param) override;

    Ref<TabView> tab;
    HeldItem itemGrid;
};

}  // namespace tyrsk
