#pragma once

#include <string>

#include "engine/text/RichText.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameConfigs/Constants.h"

namespace tyrsk {

/// The base of the arena's rows and cards: the name, icon, rank, winning streak and score of a role.
class ArenaStanding : public ScrollItemsViewItem {
public:
    void SetName(const std::string& name) { txt_memberName->SetText(name); }
    void SetHeadIcon(uint8_t prof, uint8_t sex) { itemIcon->SetIconId(Constants::PLAYER_HEAD_ICON[prof][sex]); }
    void SetRank(int32_t rank) { txt_ranking->SetText(std::to_string(rank)); }
    void SetWinStreak(int32_t wins) { txt_winningStreak->SetText(std::to_string(wins)); }
    void SetScore(int32_t score) { txt_score->SetText(std::to_string(score)); }

protected:
    /// Shows a role. The records of the player and of other roles have different types.
    template <class RoleInfo>
    void ShowStanding(const RoleInfo& role) {
        SetName(AsWritten(role.szRoleName.Text()));
        SetHeadIcon(role.eClassType, role.bySex);
        SetRank(role.nRank);
        SetWinStreak(role.nWinnerCount);
        SetScore(role.n32Rating);
    }

private:
    DECLARED(ArenaStanding);

    Ref<Label> txt_memberName, txt_ranking, txt_winningStreak, txt_score;
    Ref<IconImage> itemIcon;
};

}  // namespace tyrsk
