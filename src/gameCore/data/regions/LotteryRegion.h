#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

namespace lottery {
struct LotterySync;
}

/// The draw slots of the pocket world's two treasure buildings, and the red dots of their free draws.
class LotteryRegion {
public:
    static constexpr char HDZShengXianTaiRedKey[] = "HDZShengXianTaiRedKey";
    static constexpr char HDZHunDunShenDengRedKey[] = "HDZHunDunShenDengRedKey";

    /// Told in the order of registration.
    class LotteryListener {
    public:
        virtual void OnDatasInit() {}
        virtual void OnUpdateData(int32_t /*nID*/, const lottery::LotterySync& /*data*/) {}

    protected:
        ~LotteryListener() = default;
    };

    void AddLotteryListener(LotteryListener* listener) { lotteryListeners.Add(listener); }
    void RemoveLotteryListener(LotteryListener* listener) { lotteryListeners.Remove(listener); }

    /// Draw n is at index n - 1. Null until they have arrived.
    std::shared_ptr<const std::vector<lottery::LotterySync>> LotteryDatas() const { return lotteryDatas; }
    /// False for a slot that does not exist.
    bool CheckLotteryFree(int index) const;

    void InitLotteryDatas(const std::vector<lottery::LotterySync>& slots);
    void UpdateLotteryData(int32_t nID, const lottery::LotterySync& data);

    /// Draws become free as time passes, so somebody calls this every second.
    void RefreshRedPoint() const;
    void CheckShengXianTaiRedPoint() const { CheckLotteryRedPoint(HDZShengXianTaiRedKey, 0); }
    void CheckHunDunShenDengRedPoint() const { CheckLotteryRedPoint(HDZHunDunShenDengRedKey, 2); }

private:
    bool HasLotterySlot(int index) const;
    /// A building has two slots.
    void CheckLotteryRedPoint(std::string_view key, int firstSlot) const;

    ListenerList<LotteryListener> lotteryListeners;
    std::shared_ptr<std::vector<lottery::LotterySync>> lotteryDatas;
};

}  // namespace tyrsk
