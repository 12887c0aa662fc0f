#pragma once

#include <cstdint>

#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

class GameWareTabCtr;
class ScrollItemsView;
namespace shop {
struct GemShopItemSync;
}

/// What the windows of a merchant's two lists share: the shop's id as the parameter, tabs whose `itemType` filters the
/// entries, and a countdown to the next refresh.
class MerchantView : public GameView {
public:
    /// The `itemType` of the first tab.
    static constexpr int32_t kAllEntries = -1;

protected:
    /// Asks for the list of `shopId`.
    virtual void RequestList() = 0;
    virtual void OnClickTab(int32_t filter) = 0;

    /// The list has come: shows the first tab.
    void ShowList(int32_t packedRefreshTime);
    /// Replaces the shown entry of the same shop and index.
    void ShowEntry(const shop::GemShopItemSync& data);

    Ref<ScrollItemsView> shopContent;
    int16_t shopId = 0;

private:
    DECLARED(MerchantView);

    bool OnBeforeOpen(const Any& param) override;
    void OnUpdate() override;

    Ref<GameWareTabCtr> tabCtr;
    Ref<Label> textRefreshTime;
    int32_t refreshTime = 0;
};

}  // namespace tyrsk
