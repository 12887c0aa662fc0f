#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A kind of unit that is not a role: a monster, pet, NPC, resource or building.
struct MonsterTmpl {
    int32_t id = 0;  // template id, which messages about units contain
    std::string name;
    std::string dialogue;  // text in the dialog of an NPC; description of a monster
    int32_t lv = 0;        // level
    /// 1 monster, 2 object that the player can use, 3 NPC.
    int32_t type = 0;
    /// The subtype (kMonsterType2 codes). Only units below 1000 are attacked automatically. Units above 1000 are
    /// resources, which grow for `evolveTime` and block the cells of `buildSize`.
    int32_t type2 = 0;
    /// The type of a pet, shown as a picture. 105 marks a unit without collider and shadow.
    int32_t type3 = 0;
    int32_t modelId = 0;                 // id of the look
    int32_t icon = 0;                    // id of the head icon
    int32_t isNameShow = 0;              // not 0: the name is shown above the unit
    int32_t nameColour = 0;              // colour of that name, as 0xRRGGBB
    std::vector<int32_t> NormalSkillID;  // skills in the window about the monster
    int32_t lootId = 0;
    std::vector<int32_t> functionList;  // NpcFunction ids of the entries in the NPC's dialog
    int32_t diedAudio = 0;              // id of the sound when the unit dies; 0 for none
    int32_t attackAudio = 0;            // id of the sound when the unit attacks; 0 for none
    std::vector<int32_t> npcAudio;      // ids of voices; the NPC's dialog plays a random one
    float BoxSizeX = 0;                 // radius of the body; 0 means 0.35
    float BodyHeight = 0;               // height of the body; 0 means 1.1
    /// Places where the player can hunt this monster, as groups of three numbers: posthouse id, x, z.
    std::vector<int32_t> monsterPointId;
    std::string clickOpenView;  // window that a click on the unit opens instead of the NPC's dialog
    int32_t turn = 0;           // 0: the unit never turns
    float attackAnimationDelay = 0;
    float castAnimationDelay = 0;
    int32_t fiveElements = 0;
    /// Seconds until a resource is fully grown.
    int32_t evolveTime = 0;
    /// A skill that the player can use only near this unit. 0 for none.
    int32_t bindingSkill = 0;
    /// For a unit that looks like a person: the ids of its nine face parts. The unit has no look if there are not
    /// exactly nine.
    std::vector<int32_t> headerImage;
    int32_t showShadow = 0;  // 1: the unit has a shadow
    /// The cells that the unit blocks, as "width|height". An invalid text means one cell.
    std::string buildSize;
    /// For a unit that looks like a person: its equipment, as rows of ids. ";" separates rows and "|" ids.
    std::string carryEquip;
    int32_t hpMax = 0;  // maximum HP of a guild's building

    static constexpr const char* CONFIG_FILES[] = {"MonsterTmpl"};
    static KeyedTable<MonsterTmpl>& configs();
    static const MonsterTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
