#pragma once

#include "gameCore/items/HeldItem.h"
#include "gameCore/ui/GameView.h"

namespace tyrsk {

class TabView;
class TradingBrowsePage;
class TradingPutawayPage;

/// The market, with a page for buying and a page for selling. With a bag slot as its parameter, it opens on the page
/// for selling.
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
