#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// A red dot: `<Redpoint key="RoleView.Equip"/>`. It is visible while its key, or a key below it such as
/// "RoleView.Equip.Weapon", is open (GameUI::OpenRedpoint).
class Redpoint : public Component {
public:
    /// Replaces the key from the layout. An empty key hides the red dot.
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
