#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// One buff.
struct BuffTmpl {
    int32_t id = 0;  // buff id
    int32_t SkillId = 0;
    int32_t Time = 0;
    std::string effectId;           // looping effect while the buff lasts
    std::string buffBeginEffectId;  // effect played when the buff starts
    std::string buffEndEffectId;    // effect played when the buff ends
    std::string buffTest;           // floating text shown when the buff starts
    std::string lookTest;           // description line of the buff list
    int32_t icon = 0;               // buff icon; 0: not listed
    /// Special effect kind (tint, passing blocked cells, and so on) tested by buff-kind queries.
    int32_t buffSpecialEffect = 0;
    std::string buffSpecialValue;  // parameter of the special effect (for example a colour)
    int32_t remindTime = 0;
    std::string remindText;
    int32_t remindInterval = 0;
    /// When set, the field's text goes to the simple chat when another role gains the buff.
    std::string channelRemind;
    std::string buffBeginAudio;          // sound played when the buff starts
    std::string buffEndAudio;            // sound played when the buff ends
    int32_t buffEffectShowPosition = 0;  // where the looping effect is attached on the unit
    /// Who sees the effects: 0 everyone, 1 only on the player's own unit, 2 only on other units.
    int32_t visibleParty = 0;
    int32_t expAdd = 0;

    static constexpr const char* CONFIG_FILES[] = {"BuffTmpl"};
    static KeyedTable<BuffTmpl>& configs();
    static const BuffTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
