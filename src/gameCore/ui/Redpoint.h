#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// A badge, `<Redpoint key="RoleView.Equip"/>`, that shows while its key or a dotted descendant of it is open
/// (GameUI::OpenRedpoint).
class Redpoint : public Component {
public:
    /// Follows this key from now on, in place of the layout's. An empty one hides the badge.
    void ChangeKey(const std::string& k);
    void RefreshShow();
    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }

    std::string key;

private:
    void OnStart() override;
    void OnDestroy() override;

    std::string currentRegisterKey;
    bool hadSetRegisterKey = false;
};

}  // namespace tyrsk
