#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace config {
struct FamilyStart;
struct RoleTalent;
}  // namespace config

namespace tyrsk {

/// The talents that a player has ticked, with at most one of each exclusive group. Whatever refuses says why in a
/// toast.
class TalentChoice {
public:
    /// The room that a request has.
    static constexpr size_t kMaxCount = 10;

    /// What the two talent tables have in common. It refers to the record, which lasts.
    struct Talent {
        Talent(const config::RoleTalent& record);
        Talent(const config::FamilyStart& record);

        int32_t id, quality, costMerit, exclusiveId;
        std::string_view name, describe;
    };

    /// What a new leader may be given, in the tables' order.
    static std::vector<const config::RoleTalent*> LeaderTalents();
    static std::vector<const config::FamilyStart*> FamilyTalents();

    static bool CheckCount(size_t count);
    static bool CheckMerit(int32_t cost, int32_t total);

    /// A talent that the role has already: it holds its group and costs nothing.
    void AddOwned(const Talent& talent) { owned.push_back(talent); }
    /// False refuses the change.
    bool Select(const Talent& talent, bool select);

    bool Has(int32_t id) const;
    size_t Count() const { return chosen.size(); }
    int32_t Cost() const;
    /// In the order of choosing.
    std::vector<int32_t> Ids() const;

private:
    const Talent* HolderOf(int32_t exclusiveId) const;

    std::vector<Talent> owned;
    std::vector<Talent> chosen;
};

}  // namespace tyrsk
