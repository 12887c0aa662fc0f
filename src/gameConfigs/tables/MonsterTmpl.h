#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// Template of every non-player unit (monster, pet, NPC, interactive object, building).
struct MonsterTmpl {
    int32_t id = 0;        // template id (the unit record's data id)
    std::string name;      // unit name (head label, lists, dialogs)
    std::string dialogue;  // NPC dialog text and monster description
    int32_t lv = 0;        // level shown for the unit
    /// 1 monster, 2 interactive object, 3 NPC (NPCs are indexed by template id in the scene).
    int32_t type = 0;
    /// Sub kind: below 1000 a monster the player may select automatically as enemy; 14 no collider and no shadow;
    /// 16 and above 1000 block map cells of buildSize; above 1000 a unit that evolves over evolveTime.
    int32_t type2 = 0;
    /// Pet kind shown as a state image on pet panels; 105 no collider and no shadow.
    int32_t type3 = 0;
    int32_t modelId = 0;                 // look (avatar model) id
    int32_t icon = 0;                    // head icon id
    int32_t isNameShow = 0;              // not 0: the head name label is shown
    int32_t nameColour = 0;              // colour index of the head name label
    std::vector<int32_t> NormalSkillID;  // skill ids listed in the monster info view
    int32_t lootId = 0;
    std::vector<int32_t> functionList;  // NpcFunction ids offered by this NPC's dialog, in order
    int32_t diedAudio = 0;              // sound id played when the unit dies (0 none)
    int32_t attackAudio = 0;            // sound id played when the unit attacks (0 none)
    std::vector<int32_t> npcAudio;      // voice sound ids; one is picked at random when the NPC dialog opens
    float BoxSizeX = 0;                 // body radius; 0 means 0.35
    float BodyHeight = 0;               // body height; 0 means 1.1
    /// Hunting places as triples (posthouse id, x, z); a length that is not a multiple of 3 logs
    /// "monsterPoints[{0}] error! len = {1}" and gives no places.
    std::vector<int32_t> monsterPointId;
    std::string clickOpenView;  // view opened when the unit is clicked, instead of the NPC dialog
    int32_t turn = 0;           // 0: the unit never turns to face a direction
    float attackAnimationDelay = 0;
    float castAnimationDelay = 0;
    int32_t fiveElements = 0;
    /// Seconds a unit of type2 above 1000 takes to evolve (end time shown by the monster info view).
    int32_t evolveTime = 0;
    /// Skill offered on the skill panel while the player stands near this unit (0 none).
    int32_t bindingSkill = 0;
    /// Humanoid look: exactly 9 head-image part ids; any other non-zero count logs the name followed by
    /// "的头像数量不正确====>" and the count, and the unit gets no look.
    std::vector<int32_t> headerImage;
    int32_t showShadow = 0;  // 1: the unit draws a shadow
    /// For blocking units, cells blocked as width, "|", height (a malformed value counts as 1 by 1).
    std::string buildSize;
    /// Carried equipment of a humanoid look as rows separated by ";" of ids separated by "|".
    std::string carryEquip;
    int32_t hpMax = 0;  // maximum HP used to show a guild building's HP as a percentage

    static constexpr const char* CONFIG_FILES[] = {"MonsterTmpl"};
    static KeyedTable<MonsterTmpl>& configs();
    static const MonsterTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
