/*
 * Turns the attributes of a piece of equipment into rich text lines, which are appended to one
 * string. BuildAppendEquipPropDesc sets the order: base attributes, best attributes, luck, special
 * attributes, gems, then the text of the upgrade level. A number can be flat or a percentage, and
 * the small helpers at the top decide which form is shown. The Find functions at the end return
 * plain numbers instead of text.
 */
#include "gameCore/ui/tips/ItemPopupTextBuilder.h"

#include <algorithm>
#include <ranges>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/CultivateAttribute.h"
#include "gameConfigs/tables/EquipBestValue.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/WeaponUpgrade.h"

namespace tyrsk::ItemPopupTextBuilder {

namespace {

/// A value of at least kPercentBase is a percentage: kPercentBase plus hundredths of a per cent.
constexpr int32_t kPercentBase = 1'000'000;
/// No attribute has this id. ERA_NAMES has no entry for it, so the names of all higher ids are one place lower.
constexpr int32_t kSkippedAttribute = 104;

/// Two attributes that are shown as one range, such as minimum and maximum attack.
struct Range {
    int32_t minimum, maximum;
    const char* label;
};

// Each label ends with a space, so code that prints a label adds none. NameOf returns no trailing
// space.
constexpr Range kRanges[] = {
    {12, 13, "物理防御 "}, {14, 15, "法术防御 "}, {33, 34, "物理攻击 "}, {35, 36, "法术攻击 "}, {37, 38, "神识攻击 "}};

const Range* RangeOf(int32_t attType) {
    const auto* found = std::ranges::find_if(
        kRanges, [&](const Range& range) { return range.minimum == attType || range.maximum == attType; });
    return found != std::end(kRanges) ? found : nullptr;
}

std::string NameOf(int32_t attType) {
    // Id 105 is looked up as 104. Id 104 itself would therefore find the name of 105, so the next
    // line gives it the numbered fallback text.
    const char* name = Constants::ERA_NAMES.Find(attType > kSkippedAttribute ? attType - 1 : attType);
    return name && attType != kSkippedAttribute ? name : Format("属性{0}", attType);
}

// Entries with the id -1 or the value 0 produce no text.
bool IsShown(const tagRoleAttEffect& entry) {
    return entry.eRoleAtt != -1 && entry.nValue != 0;
}

// A small value is also a percentage if the configuration lists its attribute: 250 then means
// 2.50%.
bool IsPercent(int32_t attType, int32_t value) {
    return value >= kPercentBase || std::ranges::count(GAMECFG::Instance().showPercentAtt, attType) > 0;
}

/// Returns `value` in hundredths of a per cent. `like` is a value of the same attribute, or `value` itself. If `like`
/// is at least kPercentBase, both contain kPercentBase, which this function subtracts.
int32_t Hundredths(int32_t value, int32_t like) {
    return like >= kPercentBase ? value - kPercentBase : value;
}

// For example, 1,000,250 becomes 250 hundredths and is written as "2.50%".
std::string PercentForm(int32_t value, int32_t like) {
    return Format("{0:F2}%", static_cast<float>(Hundredths(value, like)) * 0.01f);
}

// Judges by the value alone, because the callers have no attribute id to look up in the configured
// list.
std::string EitherForm(int32_t value) {
    return value >= kPercentBase ? PercentForm(value, value) : std::to_string(value);
}

// The first shown entry of a range writes the line for both halves, and `written` stops the other
// half from writing it again. With {34, 80} before {33, 50}, the result is one line with "50-80".
void AppendBaseAttributes(std::string& sb, Attributes attrs) {
    std::vector<const Range*> written;
    for (const tagRoleAttEffect& entry : attrs | std::views::filter(IsShown)) {
        const Range* range = RangeOf(entry.eRoleAtt);
        if (!range) {
            AppendAttrString(sb, entry.eRoleAtt, entry.nValue, 0);
        } else if (std::ranges::count(written, range) == 0) {
            // The current entry supplies its own half. The other half comes from a search of the
            // whole list and is 0 if it is missing.
            const auto valueOf = [&](int32_t id) {
                return id == entry.eRoleAtt ? entry.nValue : FindEquipAttitionalAttValue(attrs, id);
            };
            AppendAttrString(sb, range->label, valueOf(range->minimum), valueOf(range->maximum));
            written.push_back(range);
        }
    }
}

// Writes the value and, if `limit` is known, the highest possible value after a slash. `limit` may
// be null.
void AppendBestAttribute(std::string& sb, const tagRoleAttEffect& entry, const config::EquipBestValue* limit) {
    const auto [attType, value] = entry;
    const Range* range = RangeOf(attType);
    if (range && limit) return AppendExtraAttrString(sb, range->label, value, limit->maxValve);

    const bool percent = IsPercent(attType, value);
    sb += "<color=#00ff00>" + (range ? range->label : NameOf(attType) + ' ');
    sb += percent ? PercentForm(value, value) : std::to_string(value);
    // The form of `value` also decides how the limit is read. With the value 1,000,250 and the
    // limit 1,000,500, the base is taken from both, which leaves 2.50% and 500 / 100.0 = 5.
    if (limit && percent) sb += Format("/{0}%", Hundredths(limit->maxValve, value) / 100.0);
    if (limit && !percent) sb += Format("/{0}", limit->maxValve);
    sb += "</color>\n";
}

// A negative number is shown as a curse without its sign, so -3 gives 3. Zero writes nothing.
void AppendLuck(std::string& sb, int luck) {
    if (luck > 0) sb += Format("幸运 <color=#00e600> +{0}</color>\n", luck);
    if (luck < 0) sb += Format("诅咒 <color=#e60000> {0}</color>\n", -luck);
}

// Blank texts add no line, so a section with only blank texts stays empty and AppendSection leaves
// out its title too.
void AppendLine(std::string& sb, const std::string& text) {
    if (!IsBlank(text)) sb += text + '\n';
}

void AppendSection(std::string& sb, std::string_view title, const std::string& lines) {
    if (!lines.empty()) sb += Format("<color=#ecde04>[{0}]</color>\n{1}", title, lines);
}

}  // namespace

void BuildAppendEquipPropDesc(std::string& sb, const config::WeaponUpgrade* levupTmpl, const EquipParts& piece) {
    sb += "<color=#ecde04>[基础属性]</color>\n";
    AppendBaseAttributes(sb, piece.attributes);
    sb += GenerateStateDesc(piece.bestAttInfo);
    // The record stores luck as an unsigned byte. The cast restores the sign, so 253 becomes -3
    // and is shown as a curse.
    AppendLuck(sb, static_cast<int8_t>(piece.luck));
    BuildAppendEquipPropDesc_BestAttrEntryInfo(sb, piece.bestAttInfo.n16BestAttId);
    BuildAppendEquipPropDesc_GemsInfo(sb, piece.gems);
    if (levupTmpl) AppendLine(sb, levupTmpl->tipsText);
}

std::string GenerateStateDesc(const sBestAttInfo& bestAttInfo) {
    const auto& ids = bestAttInfo.n16BestAttId;
    std::string sb;
    // Ids are paired with the entries that are shown, not with their positions: if the second
    // entry is skipped, the third one takes ids[1]. Entries beyond the last id get no limit.
    for (size_t shown = 0; const tagRoleAttEffect& entry : bestAttInfo.BestAttr | std::views::filter(IsShown)) {
        AppendBestAttribute(sb, entry, shown < ids.size() ? config::EquipBestValue::Find(ids[shown++]) : nullptr);
    }
    return sb;
}

void BuildAppendEquipPropDesc_BestAttrEntryInfo(std::string& sb, std::span<const int16_t> bestAttrIds) {
    std::string lines;
    for (const int16_t id : bestAttrIds) {
        // Ids of 0 or below are skipped without a lookup, and so are ids without a table row.
        if (const auto* entry = id > 0 ? config::EquipBestValue::Find(id) : nullptr)
            AppendLine(lines, entry->describeText);
    }
    AppendSection(sb, "特殊属性", lines);
}

void BuildAppendEquipPropDesc_GemsInfo(std::string& sb, std::span<const int32_t> gems) {
    std::string lines;
    for (const int32_t id : gems) {
        if (const auto* gem = id != 0 ? config::ItemTmpl::Find(id) : nullptr) AppendLine(lines, gem->desc2);
    }
    AppendSection(sb, "镶嵌属性", lines);
}

void AppendAttrString(std::string& sb, std::string_view attrName, int32_t minValue, int32_t maxValue) {
    sb += Format("{0}{1}-{2}\n", attrName, minValue, maxValue);
}

// A flat value is shown with `extra` already included: 100 with an extra of 20 gives 120, followed
// by (+20).
void AppendAttrString(std::string& sb, int32_t attType, int32_t value, int32_t extra) {
    const bool percent = IsPercent(attType, value);
    sb += Format("{0} {1}", NameOf(attType), percent ? PercentForm(value, value) : std::to_string(value + extra));
    // `extra` is read in the form of `value`. If `value` contains kPercentBase, `extra` must
    // contain it as well, because the base is subtracted from both.
    if (extra != 0)
        sb += Format("<color=#188503>(+{0})</color>", percent ? PercentForm(extra, value) : std::to_string(extra));
    sb += '\n';
}

void AppendExtraAttrString(std::string& sb, std::string_view attrName, int32_t minExtra, int32_t maxExtra) {
    sb += Format("<color=#00ff00>{0}{1}/{2}</color>\n", attrName, EitherForm(minExtra), EitherForm(maxExtra));
}

int32_t FindEquipAttitionalAttValue(Attributes attrs, int32_t attType) {
    // Searching from the back makes the later of two entries with the same id win.
    const auto last = std::ranges::find(attrs.rbegin(), attrs.rend(), attType, &tagRoleAttEffect::eRoleAtt);
    return last != attrs.rend() ? last->nValue : 0;
}

int32_t FindEquipBestAttrValue(Attributes bestAttr, int32_t attType) {
    int32_t sum = 0;
    for (const auto& [id, value] : bestAttr) {
        // Percentages must stay out of the sum, because each one would also add kPercentBase.
        if (id == attType && value < kPercentBase) sum += value;
    }
    return sum;
}

int32_t FindEquipExtraAttr(const config::WeaponUpgrade* levupTmpl, int32_t attType, Attributes bestAttr) {
    const int32_t best = FindEquipBestAttrValue(bestAttr, attType);
    // Without an upgrade row the best attributes still count, unlike with an unknown group below.
    if (!levupTmpl) return best;
    const auto* group = config::CultivateAttribute::Find(levupTmpl->valeGroupId);
    if (!group) return 0;
    const tagRoleAttEffect bonuses[] = {
        {group->att_type_1, group->att_value_1}, {group->att_type_2, group->att_value_2},
        {group->att_type_3, group->att_value_3}, {group->att_type_4, group->att_value_4},
        {group->att_type_5, group->att_value_5}, {group->att_type_6, group->att_value_6},
        {group->att_type_7, group->att_value_7}};
    // Only the first of the bonuses with this id is added, so 30 from the best attributes and a
    // bonus of 20 give 50.
    const auto* bonus = std::ranges::find(bonuses, attType, &tagRoleAttEffect::eRoleAtt);
    return bonus != std::end(bonuses) ? best + bonus->nValue : best;
}

}  // namespace tyrsk::ItemPopupTextBuilder
