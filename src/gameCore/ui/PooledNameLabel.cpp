#include "gameCore/ui/PooledNameLabel.h"

#include "engine/scene/Declare.h"
#include "engine/text/RichText.h"
#include "engine/ui/Label.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {
namespace {

constexpr float kRetrySeconds = 0.2f;

}  // namespace

ENUM_NAMES(PooledNameLabel::NameType, none, roleName, guildName, stallName)

COMPONENT(PooledNameLabel, Component) {
    FIELD(nameType, nameId);
}

void PooledNameLabel::ShowName(NameType type, int32_t id) {
    nameType = type;
    nameId = id;
    isLate = false;
    RefreshNameText();
}

void PooledNameLabel::ShowNormalText(std::string_view text) {
    ShowName(NameType::none, 0);
    ShowText().SetText(text);
}

void PooledNameLabel::SetColor(const Color& color) {
    ShowText().SetColor(color);
}

void PooledNameLabel::RefreshNameText() {
    retry.Stop();
    if (nameType == NameType::none) return;
    if (nameId == 0) return ShowText().SetText("");

    const std::optional<std::string> name = FindName();
    ShowText().SetText(name ? *name : isLate ? kUnknown : "");
    if (name) return;
    retry = After(kRetrySeconds, [this] {
        isLate = true;
        RefreshNameText();
    });
}

Label& PooledNameLabel::ShowText() const {
    return *GetNode()->Require<Label>();
}

std::optional<std::string> PooledNameLabel::FindName() const {
    DataPool& pool = DataPool::Instance();
    const std::string* name = nameType == NameType::roleName    ? pool.RequestRoleName(nameId)
                              : nameType == NameType::guildName ? pool.RequestGuildName(nameId)
                                                                : pool.RequestStallName(nameId);
    if (name) return AsWritten(*name);
    if (nameType == NameType::guildName) return std::nullopt;  // the code below searches roles, not guilds

    auto role = Cache<RoleRegion>().GetRoleData(nameId);
    if (!role) role = Cache<RoleRegion>().GetOtherRoleData(nameId);
    return role ? std::optional(RoleNameOf(*role)) : std::nullopt;
}

}  // namespace tyrsk
