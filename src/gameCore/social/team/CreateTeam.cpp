/*
 * Sends the request for a new team and handles the reply. A missing or refused reply ends the work
 * there; otherwise the callback runs first, then the team window opens and a message appears.
 */
#include "gameCore/social/team/CreateTeam.h"

#include "gameBase/net/NetManager.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/Route.h"
#include "gameCore/ui/GameUI.h"
#include "gameProtocal/tyrsk/team/Membership.h"

namespace tyrsk {

void CreateTeam(const Tracked* owner, std::function<void()> onCreated) {
    NetManager::Request<team::NET_SIS_own_create_team>(
        team::NET_SIC_own_create_team{}, owner,
        [onCreated = std::move(onCreated)](const team::NET_SIS_own_create_team* reply) {
            // The null test must come first, because the second test reads the reply.
            if (!reply || routes::Refused("E_Team", reply->dwError)) return;
            onCreated();
            GameUI::Open("TeamView");
            routes::ShowRecord(StringConfig::GetValue("E_Client_311"), false);
        });
}

}  // namespace tyrsk
