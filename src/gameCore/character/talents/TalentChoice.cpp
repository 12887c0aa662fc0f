#include "gameCore/character/talents/TalentChoice.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/FamilyStart.h"
#include "gameConfigs/tables/RoleTalent.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {

TalentChoice::Talent::Talent(const config::RoleTalent& record)
    : id(record.id),
      quality(record.quality),
      costMerit(record.costMerit),
      exclusiveId(record.exclusiveId),
      name(record.name),
      describe(record.describe) {}

TalentChoice::Talent::Talent(const config::FamilyStart& record)
    : id(record.id),
      quality(record.quality),
      costMerit(record.costMerit),
      exclusiveId(record.exclusiveId),
      name(record.title),
      describe(record.describe) {}

std::vector<const config::RoleTalent*> TalentChoice::LeaderTalents() {
    std::vector<const config::RoleTalent*> talents;
    config::RoleTalent::configs().FindAll([](const auto& talent) { return talent.playerTalent != 0; }, talents);
    return talents;
}

std::vector<const config::FamilyStart*> TalentChoice::FamilyTalents() {
    std::vector<const config::FamilyStart*> talents;
    for (const auto& talent : config::FamilyStart::configs()) talents.push_back(&talent);
    return talents;
}

bool TalentChoice::CheckCount(size_t count) {
    if (count > kMaxCount) Tip::Show(StringConfig::GetValue("RoleTalentCountLimit"));
    return count <= kMaxCount;
}

bool TalentChoice::CheckMerit(int32_t cost, int32_t total) {
    if (cost > total) Tip::Show("功德不足！");
    return cost <= total;
}

bool TalentChoice::Select(const Talent& talent, bool select) {
    if (!select) return std::erase_if(chosen, [&](const Talent& other) { return other.id == talent.id; }) > 0;
    if (Has(talent.id)) return true;
    if (const Talent* holder = HolderOf(talent.exclusiveId)) {
        Tip::Show(Format("与【{0}】不能共存.", holder->name));
        return false;
    }
    chosen.push_back(talent);
    return true;
}

const TalentChoice::Talent* TalentChoice::HolderOf(int32_t exclusiveId) const {
    if (exclusiveId == 0) return nullptr;
    for (const auto* talents : {&owned, &chosen}) {
        const auto holder = std::ranges::find(*talents, exclusiveId, &Talent::exclusiveId);
        if (holder != talents->end()) return &*holder;
    }
    return nullptr;
}

bool TalentChoice::Has(int32_t id) const {
    return std::ranges::find(chosen, id, &Talent::id) != chosen.end();
}

int32_t TalentChoice::Cost() const {
    int32_t cost = 0;
    for (const Talent& talent : chosen) cost += talent.costMerit;
    return cost;
}

std::vector<int32_t> TalentChoice::Ids() const {
    std::vector<int32_t> ids;
    for (const Talent& talent : chosen) ids.push_back(talent.id);
    return ids;
}

}  // namespace tyrsk
