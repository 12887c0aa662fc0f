#pragma once

#include <memory>
#include <vector>

#include "gameCore/ui/GameConfirmBox.h"

// The two boxes that collect offers. Both are pre-placed, so they fill while they are closed.

namespace tyrsk {

class CustomListView;

namespace team {
struct NET_SIS_apply_data;
struct NET_SIS_invite_join_team;
}  // namespace team

/// A list of offers in order of arrival. The box and the HUD's notice go with the last one.
template <class Offer>
class TeamOfferBox : public GameConfirmBox {
public:
    void OnNewAcceptData(const Offer& data);
    /// That very entry.
    void RemoveAcceptData(const Offer* data);
    /// Leaves the notice, which may be the other box's by now.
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
    /// The latest of that role.
    void RemoveAcceptData(int32_t roleId);
    void RemoveTimeOutAcceptData();

private:
    DECLARED(TeamAcceptView);

    /// As long as there are applications, also while the box is closed, for the sake of the HUD's notice.
    void WatchTime();
    void OnClearClicked();

    bool watching = false;
};

/// The invitations to the player.
class TeamInviteView : public TeamOfferBox<team::NET_SIS_invite_join_team> {
public:
    /// In place of an earlier one to the same team.
    void OnNewAcceptData(const team::NET_SIS_invite_join_team& data);
    using TeamOfferBox::RemoveAll;

private:
    DECLARED(TeamInviteView);

    void OnClearClicked() { RemoveAll(); }
};

}  // namespace tyrsk
