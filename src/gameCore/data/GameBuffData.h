#pragma once

#include <cstdint>

#include "gameBase/Prelude.h"
#include "gameProtocal/tyrsk/SkillRecords.h"

namespace config {
struct BuffTmpl;
}

namespace tyrsk {

/// One buff on one unit.
struct GameBuffData {
    /// The buff's id is its group times 100 plus its rank in the group.
    static constexpr int32_t kIdsPerGroup = 100;
    /// The remaining time of a buff that never ends.
    static constexpr float kEndlessSeconds = 50'000'000;

    GameBuffData(const tagBuffMsgInfo& buff, const config::BuffTmpl* tmpl);

    /// Takes the values of `buff` and restarts the remaining time.
    void Init(const tagBuffMsgInfo& buff);
    int32_t Group() const { return buffID / kIdsPerGroup; }

    int32_t buffID;
    const config::BuffTmpl* tmpl;  // null when BuffTmpl does not have the id
    int32_t srcRoleId = 0;
    float finishTime = 0;   // a value of Time::Real()
    int32_t totalTime = 0;  // seconds
    int32_t stack = 0;
    tagBuffMsgInfo rawData;
};

}  // namespace tyrsk
