#pragma once

#include <array>
#include <cstdint>

namespace config {
struct AutoUseItem;
}

namespace tyrsk {

struct BaseRoleSync;

/// Uses items of the bag on one role whenever one of its six gauges is below the threshold that the player has set.
/// Times are those of Time::Real.
class AutoUseItemRules {
public:
    virtual ~AutoUseItemRules() = default;
    virtual void TryAutoUseItem(float curTime) = 0;
    /// The emergency rules, whose items the table lists. A disciple has none: her wounds must not send the leader home.
    virtual void TryAutoUseRpItem(float /*curTime*/) {}
    virtual void TryAutoUseTpItem(float /*curTime*/) {}

protected:
    /// `heroId` is the role as a use request names it; `owner` says whose settings hold (PlayerSetting::kPlayer…).
    void RunRules(const BaseRoleSync& roleData, int32_t heroId, int owner, float curTime);
    /// The row of that id, or null when there is none or the slot has been used within its cooldown.
    const config::AutoUseItem* ReadyRow(int32_t cfgId, int32_t slot, float curTime) const;

    /// A gauge's slot is its index and an emergency rule's is its row's id, so two of them share slot 5.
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

/// For a disciple or a pet of the player, while it is deployed to fight.
class AutoUseItem4Pet : public AutoUseItemRules {
public:
    explicit AutoUseItem4Pet(int32_t dwID) : dwID(dwID) {}
    void TryAutoUseItem(float curTime) override;

private:
    const int32_t dwID;
};

}  // namespace tyrsk
