#include "gameCore/items/ItemUseRules.h"

#include <algorithm>

#include "Zevrin.CoreModule/Strings.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/RoleRecord.h"

namespace tyrsk {

namespace {

using Refusal = std::optional<std::string_view>;

/// One condition of ItemTmpl::useItemConditions: its kind, followed by the numbers for that kind.
using Condition = std::vector<int32_t>;
constexpr int32_t kRatioCondition = 1;        // attribute, divisor attribute, limit in percent, expected Comparison
constexpr int32_t kValueCondition = 2;        // attribute, limit, expected Comparison
constexpr int32_t kCultivationCondition = 3;  // kMustBeFull or kMustNotBeFull
constexpr int32_t kMustBeFull = 1;
constexpr int32_t kMustNotBeFull = 2;

/// Returns the table's code: 1 when the value is above the bound, 2 when it is below, otherwise 0.
template <class T>
int32_t Comparison(T value, T bound) {
    if (value > bound) return 1;
    return value < bound ? 2 : 0;
}

/// Removes the text up to the next separator from `rest`, and returns it.
std::string_view TakePart(std::string_view& rest, char separator) {
    const std::string_view part = rest.substr(0, rest.find(separator));
    rest.remove_prefix(std::min(part.size() + 1, rest.size()));
    return part;
}

Condition ParseCondition(std::string_view text) {
    Condition numbers;
    while (!text.empty()) {
        const std::optional<int32_t> number = TryParseInt(TakePart(text, ','));
        if (!number) return {};
        numbers.push_back(*number);
    }
    return numbers;
}

Refusal CheckCultivation(int32_t wanted, const BaseRoleSync& role) {
    const bool full = IsCultivationFull(role);
    if (wanted == kMustBeFull) return full ? Refusal() : "修为未满，不可使用！";
    if (wanted == kMustNotBeFull) return full ? "修为已满，不可使用！" : Refusal();
    return "";
}

/// Ignores unknown kinds and conditions with too few numbers, because the server makes the final decision.
Refusal CheckCondition(const Condition& c, const BaseRoleSync& role) {
    bool met = true;
    if (c.size() >= 2 && c[0] == kCultivationCondition) return CheckCultivation(c[1], role);
    if (c.size() >= 4 && c[0] == kValueCondition) met = Comparison(AttValue(role, c[1]), c[2]) == c[3];
    if (c.size() >= 5 && c[0] == kRatioCondition) {
        // A divisor of 0 gives infinity or NaN, which Comparison handles correctly.
        const float percent = static_cast<float>(AttValue(role, c[1])) * 100 / static_cast<float>(AttValue(role, c[2]));
        met = Comparison(percent, static_cast<float>(c[3])) == c[4];
    }
    return met ? Refusal() : ItemUseRules::AttributeRefusal(c[1]);
}

Refusal CheckUser(int32_t canUseType, const BaseRoleSync& role, bool isPlayerRole) {
    constexpr std::string_view kWrongRace = "种族限制，无法使用";
    switch (canUseType) {
        case Constants::BagItemNotUseType: return "";
        case Constants::BagItemPlayerUseType: return isPlayerRole ? Refusal() : "仅主角可使用";
        case Constants::BagItemRoleUseType: return IsBeast(role) ? kWrongRace : Refusal();
        case Constants::BagItemMonsterUseType: return IsBeast(role) ? Refusal() : kWrongRace;
        default: return std::nullopt;
    }
}

}  // namespace

Refusal ItemUseRules::Check(const config::ItemTmpl& tmpl, const BaseRoleSync& role, bool isPlayerRole) {
    if (const Refusal refusal = CheckUser(tmpl.canUseType, role, isPlayerRole)) return refusal;
    if (tmpl.special_function == Constants::ITEM_FUNC_EXP && IsCultivationFull(role))
        return "修为值已满，无法使用该丹药";
    for (std::string_view rest = tmpl.useItemConditions; !rest.empty();) {
        if (const Refusal refusal = CheckCondition(ParseCondition(TakePart(rest, '|')), role)) return refusal;
    }
    return std::nullopt;
}

std::string_view ItemUseRules::AttributeRefusal(int32_t attType) {
    switch (static_cast<ActorAttrType>(attType)) {
        case ActorAttrType::Drug: return "当前丹毒已经很高了，危险";
        case ActorAttrType::Eat: return "饱食度已满";
        default: return "不满足该道具使用条件";
    }
}

}  // namespace tyrsk
