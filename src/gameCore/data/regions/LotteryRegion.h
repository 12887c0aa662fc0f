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

/// The draws of the two buildings 升仙台 and 混沌神灯 in the pocket world, and the red dots that show a free draw.
class LotteryRegion {
public:
    static constexpr char HDZShengXianTaiRedKey[] = "HDZShengXianTaiRedKey";
    static constexpr char HDZHunDunShenDengRedKey[] = "HDZHunDunShenDengRedKey";

    /// Notified in the order of registration.
    class LotteryListener {
    public:
        virtual void OnDatasInit() {}
        virtual void OnUpdateData(int32_t /*nID*/, const lottery::LotterySync& /*data*/) {}

    protected:
        ~LotteryListener() = default;
    };

    void AddLotteryListener(LotteryListener* listener) { lotteryListeners.Add(listener); }
    void RemoveLotteryListener(LotteryListener* listener) { lotteryListeners.Remove(listener); }

    /// The draw with the id n is at index n - 1. Null until the server has sent the draws.
    std::shared_ptr<const std::vector<lottery::LotterySync>> LotteryDatas() const { return lotteryDatas; }
    /// False also when there is no draw at `index`.
    bool CheckLotteryFree(int index) const;

    void InitLotteryDatas(const std::vector<lottery::LotterySync>& slots);
    void UpdateLotteryData(int32_t nID, const lottery::LotterySync& data);

    /// HDZRedPointCtr calls this every second, because draws become free as time passes.
    void RefreshRedPoint() const;
    void CheckShengXianTaiRedPoint() const { CheckLotteryRedPoint(HDZShengXianTaiRedKey, 0); }
    void CheckHunDunShenDengRedPoint() const { CheckLotteryRedPoint(HDZHunDunShenDengRedKey, 2); }

private:
    bool HasLotterySlot(int index) const;
    /// Checks the two draws of a building, which begin at `firstSlot`.
    void CheckLotteryRedPoint(std::string_view key, int firstSlot) const;

    ListenerList<LotteryListener> lotteryListeners;
    std::shared_ptr<std::vector<lottery::LotterySync>> lotteryDatas;
};

}  // namespace tyrsk
