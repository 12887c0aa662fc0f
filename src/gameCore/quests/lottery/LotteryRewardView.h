#pragma once

#include <cstdint>
#include <vector>

#include "gameCore/ui/GameView.h"

namespace tyrsk {

/// Shows the items that a draw has won. Opens with the items' ids, as a std::vector<int32_t>.
class LotteryRewardView : public GameView {
public:
    static void Show(const std::vector<int32_t>& itemIds);

    /// Requests a draw, and makes the player wait for the server's answer.
    static void Draw(int32_t poolId, bool free);
    /// Ends the wait that Draw has started. Called for every answer to a draw, even for a refusal.
    static void OnDrawn();

    /// Sets the pool for the button that draws again. Only the lamp's pools show this button.
    static void SetLotteryPoolID(int32_t id);

private:
    DECLARED(LotteryRewardView);

    bool OnBeforeOpen(const Any& param) override;
    void LoadItems(const std::vector<int32_t>& itemIds);
    void OnClickBtnAgain();

    Ref<Node> itemRoot, itemTemplate, btnAgain;
};

}  // namespace tyrsk
