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

/// The listener of the game channel in play. It hands each message to its route (data/Route.h), and moves the player
/// into the game, between maps and between servers.
class GameSceneManager : public NetEventListener {
public:
    /// Made on first use and kept across scenes. It hears the channel from the next frame on.
    static GameSceneManager& Instance();

    GameSceneManager();
    ~GameSceneManager() override;

    /// Chooses the role; the server answers with the order to go to a map.
    void RequestStartGame(const tagSimRole& roleData, bool isNewCreateRole);
    /// Asks for each part of the role's initial state that the client lacks, and always for the items.
    void TryGetRoleInitState();

    /// Keeps the order, and loads its map or only moves the player on this one.
    void OnGoToNewMap(const NET_SIS_goto_new_map& order);
    /// While a loading screen is busy the change waits for it, and gives way to any later one.
    void ChangeScene(const NET_SIS_goto_new_map& changeSceneData, bool isFirstScene, uint8_t oldSceneCrossType);
    /// Ends play, unless another map is ordered already, or is about to be because the player changes server.
    void OnMapFailed(const std::string& reason);

    // The hop to another game server
    void OnCanConnectCrossServResult(bool bCross, int32_t nJoinType);
    void OnConnectServer(const NET_S2C_connect_server& order);

    /// Asks the player for an answer, unless the proposal is the player's own.
    void OnMarryPropose(const marry::NET_SIS_propose_to_both& data);

    /// Offers the way back to the login scene.
    bool OnNetDisconnected(NetClient::ErrorCode ec) override;
    /// On the way onto a map, whatever comes before the player's own record is kept, and heard right after it.
    bool OnNetRecived(Packet& p) override;

private:
    struct MapOrder;

    void OnUpdate() override;
    void HandOnEarly();
    void Obey(MapOrder order);
    void LoadMap(const MapOrder& order);
    static bool LacksPlayer();
    void OnBeforeGameSceneLoad(const NET_SIS_goto_new_map& nxtChangeSceneData, bool isFirstScene, uint8_t curSceneType);
    void OnCrossServConnectCallback(ConnectResult cr);

    std::unique_ptr<MapOrder> waitingOrder;
    /// From a change of server until the new server's first map loads, which then requests the player's state.
    bool changesServer = false;
    std::vector<PacketPtr> early;
};

}  // namespace tyrsk
