#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "gameBase/Prelude.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace config {
struct ItemTmpl;
struct WeaponUpgrade;
}  // namespace config

namespace tyrsk {

class GameItemGrid;

/// A window that shows worn equipment tells the tooltip through this which parts of a suit are worn.
class IEquipSuitContent {
public:
    /// Replaces the list by the template id of each worn piece of that suit.
    virtual void GetExistedSuitParts(int32_t suitId, std::vector<int32_t>& outPartsHash) = 0;

protected:
    ~IEquipSuitContent() = default;
};

/// Writes the rich text that describes an item. Whatever is passed by pointer may be null.
namespace ItemPopupTextBuilder {

using Attributes = std::span<const tagRoleAttEffect>;

/// What the texts need of a piece of equipment, whichever record it came in. It points into that record.
struct EquipParts {
    EquipParts(const tagItem* item, const tagEquipSpec& spec);
    explicit EquipParts(const tagEquipViewInfo& data);

    int32_t useTimes, maxDurability, equipLevel, timeStart;
    uint8_t luck;
    Attributes attributes;
    const sBestAttInfo& bestAttInfo;
    std::span<const int32_t> gems;
};

// Whole texts

std::string Build(const GameItemGrid& itemGrid);
std::string Build(const tagItem* item, const tagEquipSpec* equipSpec, const config::ItemTmpl* tmpl);
std::string Build(const tagEquipViewInfo& data);
std::string Build(const config::ItemTmpl& tmpl, const EquipParts& piece, IEquipSuitContent* suitContent);
/// Without the name, level, weight and durability, which the tooltip boxes show in fields of their own.
std::string BuildPropDesc(const tagItem* item, const tagEquipSpec* equipSpec, const config::ItemTmpl* tmpl,
                          IEquipSuitContent* suitContent);
std::string BuildPropDesc(const tagEquipViewInfo& data, const config::ItemTmpl& tmpl, IEquipSuitContent* suitContent);
std::string GetItemTmplPopupShowText(const config::ItemTmpl& tmpl);
std::string BuildItemNeedLevelInfo(const config::ItemTmpl& tmpl);
/// The best-attribute lines alone.
std::string GenerateStateDesc(const sBestAttInfo& bestAttInfo);
std::string UsesLine(const config::ItemTmpl& tmpl, int32_t useTimes);
/// Empty for a piece without durability.
std::string DurabilityLine(const config::ItemTmpl& tmpl, int32_t useTimes, int32_t maxDurability);

// Blocks, appended to `sb`

void BuildAppendItemLevelInfo(std::string& sb, const config::ItemTmpl& tmpl);
void BuildAppendEquipLevupDesc(std::string& sb, int32_t equipLevel, const config::WeaponUpgrade* levupTmpl);
void BuildAppendEquipPropDesc(std::string& sb, const config::WeaponUpgrade* levupTmpl, const EquipParts& piece);
void BuildAppendEquipPropDesc_BestAttrEntryInfo(std::string& sb, std::span<const int16_t> bestAttrIds);
void BuildAppendEquipPropDesc_GemsInfo(std::string& sb, std::span<const int32_t> gems);
void BuildAppendEquipSuitDesc(std::string& sb, const config::ItemTmpl& tmpl, IEquipSuitContent* suitContent);
/// Its colour runs to the end, so it goes last.
void BuildAppendItemTimeLimit(std::string& sb, const config::ItemTmpl& tmpl, int32_t timeStart);
void BuildAppendItemSourceDesc(std::string& sb, int32_t itemCreatMode, int32_t createNpcId, int32_t createMapId,
                               int32_t createTime);

// Attributes

void AppendAttrString(std::string& sb, std::string_view attrName, int32_t minValue, int32_t maxValue);
void AppendAttrString(std::string& sb, int32_t attType, int32_t value, int32_t extra);
void AppendExtraAttrString(std::string& sb, std::string_view attrName, int32_t minExtra, int32_t maxExtra);
/// The value of the last entry with that id, or 0.
int32_t FindEquipAttitionalAttValue(Attributes attrs, int32_t attType);
/// The sum of the entries with that id, less those that are percentages.
int32_t FindEquipBestAttrValue(Attributes bestAttr, int32_t attType);
/// The same with what the upgrade adds.
int32_t FindEquipExtraAttr(const config::WeaponUpgrade* levupTmpl, int32_t attType, Attributes bestAttr);

}  // namespace ItemPopupTextBuilder
}  // namespace tyrsk
