#pragma once

#include <string>

#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameConfigs/Constants.h"

namespace tyrsk {

/// What every row of the arena shows of a role.
class ArenaStanding : public ScrollItemsViewItem {
protected:
    /// For the player's own entry or another's.
    template <class RoleInfo>
    void ShowStanding(const RoleInfo& role) {
        txt_name->SetText(role.szRoleName.Text());
        itemIcon->SetIconId(Constants::PLAYER_HEAD_ICON[role.eClassType][role.bySex]);
        txt_ranking->SetText(std::to_string(role.nRank));
        txt_winningStreak->SetText(std::to_string(role.nWinnerCount));
        txt_score->SetText(std::to_string(role.n32Rating));
    }

private:
    DECLARED(ArenaStanding);

    Ref<Label> txt_name, txt_ranking, txt_winningStreak, txt_score;
    Ref<IconImage> itemIcon;
};

}  // namespace tyrsk
