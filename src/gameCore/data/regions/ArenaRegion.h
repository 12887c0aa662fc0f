#pragma once

#include <memory>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

namespace jjc {
struct NET_G2C_REQUEST_JJC_ADD_PK_COUNT_RESULT;
struct NET_G2C_REQUEST_JJC_POWER_UP_RESULT;
struct NET_G2C_REQUEST_JJC_RESET_PK_CD_RESULT;
struct NET_G2C_SEND_JJC_INFO;
}  // namespace jjc

/// The player's arena data: the opponents, and the player's own rank and attempts.
class ArenaRegion {
public:
    class ArenaListener {
    public:
        /// Called after every change.
        virtual void OnArenaListInit() {}

    protected:
        ~ArenaListener() = default;
    };

    void AddArenaListener(ArenaListener* listener) { arenaListener.Add(listener); }
    void RemoveArenaListener(ArenaListener* listener) { arenaListener.Remove(listener); }

    void UpdateArenaInfo(const jjc::NET_G2C_SEND_JJC_INFO& data);
    /// The next three functions ignore the reply to a failed request, and show no tip.
    void UpdatePKCount(const jjc::NET_G2C_REQUEST_JJC_ADD_PK_COUNT_RESULT& data);
    void UpdateArenaAwaken(const jjc::NET_G2C_REQUEST_JJC_POWER_UP_RESULT& data);
    void UpdateChallengeRefresh(const jjc::NET_G2C_REQUEST_JJC_RESET_PK_CD_RESULT& data);
    void ClearArenaList() { RankDetal.reset(); }

    /// Null until the server has sent the data.
    std::shared_ptr<jjc::NET_G2C_SEND_JJC_INFO> RankDetal;

private:
    ListenerList<ArenaListener> arenaListener;
};

}  // namespace tyrsk
