#pragma once

#include <memory>
#include <vector>

#include "gameConfigs/tables/BreakthroughTmpl.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/ui/GameView.h"

namespace tyrsk {

class BreakThroughRelamBase;

/// The player chooses the plan of a breakthrough here. The window's parameter is the std::shared_ptr<BaseRoleSync> of a
/// role at the peak of its realm.
class BreakThroughView : public GameView {
public:
    static void Show(const std::shared_ptr<BaseRoleSync>& role);

    std::shared_ptr<BaseRoleSync> roleData;
    /// Null until the player has chosen a plan.
    const config::BreakthroughTmpl* breakTmpl = nullptr;

private:
    DECLARED(BreakThroughView);

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override;
    void OnClosed() override;
    void OnClickBtnConfirm();

    std::vector<Ref<BreakThroughRelamBase>> realmPages;
};

}  // namespace tyrsk
