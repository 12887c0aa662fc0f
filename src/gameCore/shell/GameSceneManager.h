#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "gameBase/net/NetEventListener.h"

namespace tyrsk {

struct NET_S2C_connect_server;
struct NET_SIS_goto_new_map;
struct tagSimRole;
namespace marry {
struct NET_SIS_propose_to_both;
}

/// The listener of the game channel. It passes each message to its route (data/Route.h), and moves the player into the
/// game, between maps and between servers.
class GameSceneManager : public NetEventListener {
public:
    /// Created on first use and kept across scenes. It receives messages from the next frame on.
    static GameSceneManager& Instance();

    GameSceneManager();
    ~GameSceneManager() override;

    /// Selects the role. The server answers with the message that sends the player to a map.
    void RequestStartGame(const tagSimRole& roleData, bool isNewCreateRole);
    /// Requests each missing part of the role's initial state, and always the skills and the items.
    void TryGetRoleInitState();

    /// Handles the message that sends the player to a map: stores it, then loads the map or only moves the player on
    /// the current one.
    void OnGoToNewMap(const NET_SIS_goto_new_map& order);
    /// Loads a map. While a loading screen is busy, the change waits, and any later change replaces it.
    void ChangeScene(const NET_SIS_goto_new_map& changeSceneData, bool isFirstScene, uint8_t oldSceneCrossType);
    /// Handles a map that cannot be loaded: closes the connection and shows the reason. If another map is waiting to be
    /// loaded, or the player is changing servers, only closes the loading screens.
    void OnMapFailed(const std::string& reason);

    // The change to another game server
    void OnCanConnectCrossServResult(bool bCross, int32_t nJoinType);
    void OnConnectServer(const NET_S2C_connect_server& order);

    /// Asks the player to answer a proposal of marriage. For the player's own proposal, only shows a tip.
    void OnMarryPropose(const marry::NET_SIS_propose_to_both& data);

    /// Shows the reason, and returns to the login scene when the player confirms.
    bool OnNetDisconnected(NetClient::ErrorCode ec) override;
    /// Calls the message's route. While the player enters a map, most messages that arrive before the player's role
    /// record are stored, and handled right after it.
    bool OnNetRecived(Packet& p) override;

private:
    struct MapOrder;

    void OnUpdate() override;
    void WatchForSilence();
    void DispatchStoredPackets();
    void ApplyMapOrder(MapOrder order);
    void LoadMap(const MapOrder& order);
    static bool LacksPlayer();
    void OnBeforeGameSceneLoad(const NET_SIS_goto_new_map& nxtChangeSceneData, bool isFirstScene, uint8_t curSceneType);
    void OnCrossServConnectCallback(ConnectResult cr);

    std::unique_ptr<MapOrder> waitingOrder;
    /// True from a change of server until the new server's first map begins to load. Loading that map requests the
    /// player's state again.
    bool changesServer = false;
    /// The time since bytes last arrived from the server, and the number of all bytes until then.
    float silentSeconds = 0;
    int32_t receivedBytes = 0;
    std::vector<PacketPtr> storedPackets;
};

}  // namespace tyrsk
