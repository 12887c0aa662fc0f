/*
 * Fills a buff record from a server message and turns its remaining time into a finish time on the
 * local clock.
 */
#include "gameCore/data/GameBuffData.h"

#include "engine/scene/Time.h"

namespace tyrsk {

GameBuffData::GameBuffData(const tagBuffMsgInfo& buff, const config::BuffTmpl* tmpl)
    : buffID(buff.dwBuffTypeID), tmpl(tmpl) {
    Init(buff);
}

void GameBuffData::Init(const tagBuffMsgInfo& buff) {
    srcRoleId = buff.dwSrcRoleId;
    // With 30 seconds left at Time::Real() 100, the buff finishes at 130. A negative remaining
    // time marks an endless buff.
    finishTime =
        Time::Real() + (buff.nPersistTimeLeft < 0 ? kEndlessSeconds : static_cast<float>(buff.nPersistTimeLeft));
    totalTime = buff.nMaxPersistTime;
    stack = buff.nWarpTimes;
    rawData = buff;
}

}  // namespace tyrsk
