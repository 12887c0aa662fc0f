/*
 * Keeps the latest arena data in RankDetal and notifies the listeners after each successful reply;
 * a failed one changes nothing and notifies nobody.
 */
#include "gameCore/data/regions/ArenaRegion.h"

#include "gameProtocal/tyrsk/jjc/Arena.h"

namespace tyrsk {

void ArenaRegion::UpdateArenaInfo(const jjc::NET_G2C_SEND_JJC_INFO& data) {
    // Makes a new object, so code that still holds the earlier pointer keeps the old data.
    RankDetal = std::make_shared<jjc::NET_G2C_SEND_JJC_INFO>(data);
    arenaListener.Notify(&ArenaListener::OnArenaListInit);
}

void ArenaRegion::UpdatePKCount(const jjc::NET_G2C_REQUEST_JJC_ADD_PK_COUNT_RESULT& data) {
    if (data.dwResult == 0) arenaListener.Notify(&ArenaListener::OnArenaListInit);
}

void ArenaRegion::UpdateArenaAwaken(const jjc::NET_G2C_REQUEST_JJC_POWER_UP_RESULT& data) {
    // Without stored data there is no count to update, as after ClearArenaList.
    if (data.dwResult != 0 || !RankDetal) return;
    RankDetal->sSelf.nPowerCount = data.nPowerCount;
    arenaListener.Notify(&ArenaListener::OnArenaListInit);
}

void ArenaRegion::UpdateChallengeRefresh(const jjc::NET_G2C_REQUEST_JJC_RESET_PK_CD_RESULT& data) {
    if (data.dwResult == 0) arenaListener.Notify(&ArenaListener::OnArenaListInit);
}

}  // namespace tyrsk
