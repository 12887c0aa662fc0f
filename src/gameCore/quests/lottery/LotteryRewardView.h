#pragma once

#include <cstdint>
#include <vector>

#include "gameCore/ui/GameView.h"

namespace tyrsk {

/// What a draw has won. Opens with the items' ids, as a std::vector<int32_t>.
class LotteryRewardView : public GameView {
public:
    static void Show(const std::vector<int32_t>& itemIds);

    /// Asks for a draw. The next one has to wait for the answer.
    static void Draw(int32_t poolId, bool free);
    /// Whatever the answer is.
    static void OnDrawn();

    /// The pool from which the window draws again. Only the lamp's pools offer that.
    static void SetLotteryPoolID(int32_t id);

private:
    DECLARED(LotteryRewardView);

    bool OnBeforeOpen(const Any& param) override;
    void LoadItems(const std::vector<int32_t>& itemIds);
    void OnClickBtnAgain();

    Ref<Node> itemRoot, itemTemplate, btnAgain;
};

}  // namespace tyrsk
