#pragma once

#include <memory>
#include <vector>

#include "gameCore/ui/GameConfirmBox.h"

// The boxes for team invitations and applications. Both exist from the start, and also collect offers while they are
// closed.

namespace tyrsk {

class CustomListView;

namespace team {
struct NET_SIS_apply_data;
struct NET_SIS_invite_join_team;
}  // namespace team

/// A list of offers, oldest first. When the last offer is removed, the box closes and hides the HUD's notice. Only
/// ClearData keeps the notice.
template <class Offer>
class TeamOfferBox : public GameConfirmBox {
public:
    void OnNewAcceptData(const Offer& data);
    /// Removes the entry at this address, not an equal one.
    void RemoveAcceptData(const Offer* data);
    /// Removes all offers and closes the box. Keeps the HUD's notice, which may belong to the other box.
    void ClearData();

protected:
    void RemoveAll();
    void AfterRemoval();

    Ref<CustomListView> acceptList;
    std::vector<std::shared_ptr<const Offer>> offers;

private:
    void RefreshList();
};

/// The applications to the player's team.
class TeamAcceptView : public TeamOfferBox<team::NET_SIS_apply_data> {
public:
    void OnNewAcceptData(const team::NET_SIS_apply_data& data);
    using TeamOfferBox::RemoveAcceptData;
    /// Removes the latest application of this role.
    void RemoveAcceptData(int32_t roleId);
    void RemoveTimeOutAcceptData();

private:
    DECLARED(TeamAcceptView);

    /// Checks every second for expired applications while there are any, even while the box is closed, because the
    /// HUD's notice depends on them.
    void WatchTime();
    void OnClearClicked();

    bool watching = false;
};

/// The invitations to the player.
class TeamInviteView : public TeamOfferBox<team::NET_SIS_invite_join_team> {
public:
    /// Replaces an earlier invitation from the same leader.
    void OnNewAcceptData(const team::NET_SIS_invite_join_team& data);
    using TeamOfferBox::RemoveAll;

private:
    DECLARED(TeamInviteView);

    void OnClearClicked() { RemoveAll(); }
};

}  // namespace tyrsk
