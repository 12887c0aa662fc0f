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
    /// A buff's id is its group times this, plus its rank in the group.
    static constexpr int32_t kIdsPerGroup = 100;
    /// The length given to a buff without end.
    static constexpr float kEndlessSeconds = 50'000'000;

    GameBuffData(const tagBuffMsgInfo& buff, const config::BuffTmpl* tmpl);

    /// Starts the buff's time afresh from the record.
    void Init(const tagBuffMsgInfo& buff);
    int32_t Group() const { return buffID / kIdsPerGroup; }

    int32_t buffID;
    const config::BuffTmpl* tmpl;  // null when the table lacks the id
    int32_t srcRoleId = 0;
    float finishTime = 0;   // on the clock of Time::Real
    int32_t totalTime = 0;  // seconds
    int32_t stack = 0;
    tagBuffMsgInfo rawData;
};

}  // namespace tyrsk
