#pragma once

#include <array>
#include <cstdint>

namespace config {
struct AutoUseItem;
}

namespace tyrsk {

struct BaseRoleSync;

/// Uses items from the bag on one role. It does so when one of the role's six gauges, such as HP, is below the
/// threshold that the player has set. Times are values of Time::Real.
class AutoUseItemRules {
public:
    virtual ~AutoUseItemRules() = default;
    virtual void TryAutoUseItem(float curTime) = 0;
    /// Emergency rules, whose items are listed in config::AutoUseItem. A disciple has none, because a disciple's loss
    /// of HP must not send the leader home.
    virtual void TryAutoUseRpItem(float /*curTime*/) {}
    virtual void TryAutoUseTpItem(float /*curTime*/) {}

protected:
    /// `heroId` identifies the role in a request to use an item. `owner` selects the settings
    /// (PlayerSetting::kPlayer…).
    void RunRules(const BaseRoleSync& roleData, int32_t heroId, int owner, float curTime);
    /// Returns the table row with that id. Returns null when there is none, or while `slot` cools down.
    const config::AutoUseItem* ReadyRow(int32_t cfgId, int32_t slot, float curTime) const;

    /// When each slot was last used. The slot of a gauge is its index, and the slot of an emergency rule is the id of
    /// its row. So a gauge and a rule share slot 5.
    std::array<float, 8> autoUseItemPreUsedTime{};
};

class AutoUseItem4Player : public AutoUseItemRules {
public:
    void TryAutoUseItem(float curTime) override;
    void TryAutoUseRpItem(float curTime) override { TryAutoUseItem(kRpRow, curTime); }
    void TryAutoUseTpItem(float curTime) override { TryAutoUseItem(kTpRow, curTime); }

private:
    static constexpr int32_t kRpRow = 5, kTpRow = 6;

    void TryAutoUseItem(int32_t cfgId, float curTime);
};

/// Uses items on a disciple or a pet of the player, while it is deployed to fight.
class AutoUseItem4Pet : public AutoUseItemRules {
public:
    explicit AutoUseItem4Pet(int32_t dwID) : dwID(dwID) {}
    void TryAutoUseItem(float curTime) override;

private:
    const int32_t dwID;
};

}  // namespace tyrsk
