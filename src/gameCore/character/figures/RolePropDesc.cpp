#include "gameCore/character/figures/RolePropDesc.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameCore/data/DataCache.h"

namespace tyrsk {

COMPONENT(RolePropDesc, Component) {
    OPTIONAL(mText);
}

void RolePropDesc::OnCreate() {
    if (!mText) mText = GetNode()->Require<Label>();
    formatter.emplace(mText->Text());
}

void RolePropDesc::RefreshString() {
    if (formatter) mText->SetText(formatter->Format(Cache()));
}

}  // namespace tyrsk
