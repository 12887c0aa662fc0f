#pragma once

#include <memory>

#include "engine/scene/Component.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

struct BaseRoleSync;

/// A page of RoleInfoView. It redraws when it is shown, and when it gets another role while it is shown.
class RoleInfoPage : public Component {
public:
    const std::shared_ptr<BaseRoleSync>& RoleInfo() const { return roleInfo; }
    void UpdateInfo(std::shared_ptr<BaseRoleSync> role) {
        roleInfo = std::move(role);
        if (GetNode()->IsActive()) RefreshView();
    }
    void RefreshView() {
        if (roleInfo) Draw(*roleInfo);
    }

protected:
    virtual void Draw(const BaseRoleSync& role) = 0;

private:
    void OnEnable() override { RefreshView(); }

    std::shared_ptr<BaseRoleSync> roleInfo;
};

}  // namespace tyrsk
