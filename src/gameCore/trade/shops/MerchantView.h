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

/// The base of the windows for a merchant's two lists. The parameter is the shop's id. Each tab shows the entries of
/// one category or quality, which is the tab's `itemType`. A countdown shows the time until the next refresh.
class MerchantView : public GameView {
public:
    /// The `itemType` of the first tab.
    static constexpr int32_t kAllEntries = -1;

protected:
    /// Requests the list of `shopId`.
    virtual void RequestList() = 0;
    virtual void OnClickTab(int32_t filter) = 0;

    /// Shows the first tab. Called when the list has arrived.
    void ShowList(int32_t packedRefreshTime);
    /// Replaces the shown entry that has the same shop and index.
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
