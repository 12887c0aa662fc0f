#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace config {
struct FamilyStart;
struct RoleTalent;
}  // namespace config

namespace tyrsk {

/// The talents that the player has selected, with at most one of each exclusive group. A refused change shows the
/// reason as a toast.
class TalentChoice {
public:
    /// The number of talents that fit into a request.
    static constexpr size_t kMaxCount = 10;

    /// The common fields of the two talent tables. The texts belong to the table's record, which is never destroyed.
    struct Talent {
        Talent(const config::RoleTalent& record);
        Talent(const config::FamilyStart& record);

        int32_t id, quality, costMerit, exclusiveId;
        std::string_view name, describe;
    };

    /// The next two functions return the talents for a new leader, in the order of the tables.
    static std::vector<const config::RoleTalent*> LeaderTalents();
    static std::vector<const config::FamilyStart*> FamilyTalents();

    static bool CheckCount(size_t count);
    static bool CheckMerit(int32_t cost, int32_t total);

    /// Adds a talent that the role already has. It occupies its exclusive group, but costs nothing.
    void AddOwned(const Talent& talent) { owned.push_back(talent); }
    /// Returns false when the change is refused.
    bool Select(const Talent& talent, bool select);

    bool Has(int32_t id) const;
    size_t Count() const { return chosen.size(); }
    int32_t Cost() const;
    /// In the order in which the player has selected them.
    std::vector<int32_t> Ids() const;

private:
    const Talent* HolderOf(int32_t exclusiveId) const;

    std::vector<Talent> owned;
    std::vector<Talent> chosen;
};

}  // namespace tyrsk
