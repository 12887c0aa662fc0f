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

/// Implemented by windows that show worn equipment. Gives the tooltip the worn parts of a suit.
class IEquipSuitContent {
public:
    /// Replaces `outPartsHash` with the template ids of the worn pieces of that suit.
    virtual void GetExistedSuitParts(int32_t suitId, std::vector<int32_t>& outPartsHash) = 0;

protected:
    ~IEquipSuitContent() = default;
};

/// Writes the rich text that describes an item. All pointer parameters may be null.
namespace ItemPopupTextBuilder {

using Attributes = std::span<const tagRoleAttEffect>;

/// The data of a piece of equipment that the texts need, from either type of record. Refers to the record, which must
/// exist as long as this object.
struct EquipParts {
    EquipParts(const tagItem* item, const tagEquipSpec& spec);
    explicit EquipParts(const tagEquipViewInfo& data);

    int32_t useTimes, maxDurability, equipLevel, timeStart;
    uint8_t luck;
    Attributes attributes;
    const sBestAttInfo& bestAttInfo;
    std::span<const int32_t> gems;
};

// Complete texts

std::string Build(const GameItemGrid& itemGrid);
std::string Build(const tagItem* item, const tagEquipSpec* equipSpec, const config::ItemTmpl* tmpl);
std::string Build(const tagEquipViewInfo& data);
std::string Build(const config::ItemTmpl& tmpl, const EquipParts& piece, IEquipSuitContent* suitContent);
/// The two BuildPropDesc functions leave out what the item tooltips show in separate fields, such as the name, the
/// required level and the durability.
std::string BuildPropDesc(const tagItem* item, const tagEquipSpec* equipSpec, const config::ItemTmpl* tmpl,
                          IEquipSuitContent* suitContent);
std::string BuildPropDesc(const tagEquipViewInfo& data, const config::ItemTmpl& tmpl, IEquipSuitContent* suitContent);
std::string GetItemTmplPopupShowText(const config::ItemTmpl& tmpl);
std::string BuildItemNeedLevelInfo(const config::ItemTmpl& tmpl);
/// Returns only the lines of the best attributes.
std::string GenerateStateDesc(const sBestAttInfo& bestAttInfo);
std::string UsesLine(const config::ItemTmpl& tmpl, int32_t useTimes);
/// Returns an empty text when `maxDurability` is 0.
std::string DurabilityLine(const config::ItemTmpl& tmpl, int32_t useTimes, int32_t maxDurability);

// Parts of a text, which these functions append to `sb`

void BuildAppendItemLevelInfo(std::string& sb, const config::ItemTmpl& tmpl);
void BuildAppendEquipLevupDesc(std::string& sb, int32_t equipLevel, const config::WeaponUpgrade* levupTmpl);
void BuildAppendEquipPropDesc(std::string& sb, const config::WeaponUpgrade* levupTmpl, const EquipParts& piece);
void BuildAppendEquipPropDesc_BestAttrEntryInfo(std::string& sb, std::span<const int16_t> bestAttrIds);
void BuildAppendEquipPropDesc_GemsInfo(std::string& sb, std::span<const int32_t> gems);
void BuildAppendEquipSuitDesc(std::string& sb, const config::ItemTmpl& tmpl, IEquipSuitContent* suitContent);
/// Append this part last: its colour tag is not closed.
void BuildAppendItemTimeLimit(std::string& sb, const config::ItemTmpl& tmpl, int32_t timeStart);
void BuildAppendItemSourceDesc(std::string& sb, int32_t itemCreatMode, int32_t createNpcId, int32_t createMapId,
                               int32_t createTime);

// Attributes

void AppendAttrString(std::string& sb, std::string_view attrName, int32_t minValue, int32_t maxValue);
void AppendAttrString(std::string& sb, int32_t attType, int32_t value, int32_t extra);
void AppendExtraAttrString(std::string& sb, std::string_view attrName, int32_t minExtra, int32_t maxExtra);
/// Returns the value of the last entry with the id `attType`, or 0.
int32_t FindEquipAttitionalAttValue(Attributes attrs, int32_t attType);
/// Returns the sum of the entries with the id `attType`, without percentages.
int32_t FindEquipBestAttrValue(Attributes bestAttr, int32_t attType);
/// Like FindEquipBestAttrValue, plus the bonus of the equipment's upgrade level. Returns 0 when the level's attribute
/// group is unknown.
int32_t FindEquipExtraAttr(const config::WeaponUpgrade* levupTmpl, int32_t attType, Attributes bestAttr);

}  // namespace ItemPopupTextBuilder
}  // namespace tyrsk
