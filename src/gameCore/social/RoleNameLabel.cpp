#include "gameCore/social/RoleNameLabel.h"

#include "engine/scene/Declare.h"
#include "engine/text/RichText.h"
#include "engine/ui/Label.h"
#include "gameCore/data/DataPool.h"

namespace tyrsk {

COMPONENT(RoleNameLabel, Component) {}

void RoleNameLabel::Show(int32_t roleId, Wording wording) {
    const std::string* name = DataPool::Instance().RequestRoleName(roleId);
    const std::string shown = name ? AsWritten(*name) : "";
    ShowText(name && wording ? wording(shown) : shown);
    if (!name && roleId != 0) retry = After(kRetrySeconds, [this, roleId, wording] { Show(roleId, wording); });
}

void RoleNameLabel::ShowText(const std::string& text) {
    retry.Stop();
    Text().SetText(text);
}

Label& RoleNameLabel::Text() const {
    return *GetNode()->Require<Label>();
}

}  // namespace tyrsk
