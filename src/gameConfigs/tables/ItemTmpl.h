#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// Template of every item. Template ids above 9000000 are equipment.
struct ItemTmpl {
    int32_t id = 0;    // template id
    std::string name;  // item name (coloured by quality in gain messages and tooltips)
    std::string desc;  // description line of the tooltip
    int32_t icon = 0;
    /// Spirit a magic weapon (fabao) occupies when worn; the worn ones are summed against the role's spirit limit.
    int32_t MagicWeaponSpirit = 0;
    int32_t resourceId = 0;                    // look id of the item on an avatar (and of a fabao unit)
    int32_t modeId = 0;                        // model id of the item lying on the ground
    std::vector<int32_t> durabilityCostMoney;  // repair money per unit of wear, indexed by repair type
    /// Equipment slot; 15 is exempt from durability warnings; 18 to 22 are appearance slots shown as the template
    /// itself on the avatar.
    int32_t equip_position = 0;
    /// Item class (filters of item pickers; 3 is skill material on the skill panel).
    int32_t type = 0;
    int32_t type_ex = 0;  // item sub-class (filters of item pickers)
    /// What using the item does: 4 luck item, 8 skill book (special_function_value_1 = skill id), 79 runs the
    /// console command in special_function_value_3, 80 requires a bound phone (else the verification view opens),
    /// 84 treasure map (automatic treasure hunt), 91 experience pill (refused when experience is full), others the
    /// common use request.
    int32_t special_function = 0;
    int32_t special_function_value_1 = 0;  // first parameter of special_function
    int32_t special_function_value_2 = 0;
    /// Text parameter of special_function (a command, a number, a seed classification).
    std::string special_function_value_3;
    /// Role level needed to use or wear the item (0 or less: no level line in the tooltip).
    int32_t level = 0;
    int32_t quality = 0;         // quality index (name colour, frame)
    int32_t sex_limit = 0;       // sex that may use it; -1 any
    int32_t vocation_limit = 0;  // profession that may use it; 0 or less any
    int32_t cd = 0;              // cooldown of use in ms
    int32_t base_price = 0;
    /// Number of uses per item; above 1 the tooltip shows "使用次数:" with remaining and total.
    int32_t use_times = 0;
    int32_t stack_number = 0;  // largest stack
    /// Seconds the item stays valid after it was obtained; above 0 the tooltip shows the expiry time in red.
    int32_t time_limit = 0;
    int32_t weigth = 0;  // weight; above 0 the tooltip shows "重量:"
    int32_t can_sell = 0;
    /// Devour (break-down) id; items with an id other than 0 and -1 can be devoured.
    int32_t explodeId = 0;
    std::string useSound;      // sound played on use
    std::string acquireSound;  // sound played on gain
    /// Not 0: the item may be listed on a stall or the trading board (bound items never).
    int32_t putawayBool = 0;
    int32_t recommendPrice = 0;   // starting price of a trading listing; price steps are a tenth of it
    int32_t bottomPrice = 0;      // lowest listing price
    int32_t maxPrice = 0;         // highest listing price
    int32_t forgingItemType = 0;  // material class for production pickers
    int32_t forgingItemWeight = 0;
    int32_t buy_contribution = 0;  // guild contribution paid to take it from the guild warehouse
    /// Guild contribution gained by putting it into the guild warehouse; 0 or less: not accepted.
    int32_t sell_contribution = 0;
    int32_t isFaceDeal = 0;
    int32_t skillConsumeType = 0;
    int32_t discardedRemind = 0;  // not 0: discarding asks for confirmation
    /// Uses per point of durability (at least 1): durability = maximum - uses / this.
    int32_t newnessToUse = 0;
    std::string templateText;  // replaces the use count and description lines of the tooltip when set
    int32_t isExplodeCheck = 0;
    int32_t hangUpPickUpType = 0;  // pickup and bag category (bag tabs, pickup settings, devour filters)
    int32_t forgingNextId = 0;
    std::string desc2;  // extra description shown with inlaid gems
    /// Recycling category; bag items of the categories the player enabled are recycled.
    int32_t recovery = 0;
    /// First WeaponUpgrade id of this item's strengthening line: level n uses id strengthenId + n - 1.
    int32_t strengthenId = 0;
    int32_t shenQiId = 0;
    int32_t material = 0;
    std::vector<int32_t> material_qualityPro;
    int32_t NeedChangeJobLv = 0;  // above 0: the tooltip's level line asks for this job-change level
    int32_t tipsType = 0;         // corner mark drawn on the item icon
    int32_t suitId_1 = 0;         // equipment set (EquipSet id) the item belongs to
    /// Avatar part: 99 use resourceId as replacement; above 0 an appearance slot set to resourceId; 0 none.
    int32_t simpleResourceId = 0;
    int32_t UnbundlingItem = 0;
    int32_t UnbundlingItemNum = 0;
    int32_t UnbundlingCost = 0;
    int32_t glow = 0;  // glow effect id of the icon
    int32_t canChange = 0;
    int32_t isPetEquip = 0;  // 1: equipment worn by the fighting pet
    /// Lowest role level for which the item is offered (skill and role pickers).
    int32_t use_level_min = 0;
    int32_t use_level_max = 0;  // highest role level for which the item is offered
    int32_t compose_id = 0;
    std::string realName;    // name shown in the pickup settings list when set
    int32_t IsBatchUse = 0;  // 1: uses the batch-use request
    std::vector<int32_t> GemSetting;
    std::vector<int32_t> composeItem;
    std::vector<int32_t> composeNum;
    int32_t quickUseType = 0;  // quick-use reminder button: 1 "使用", 2 "服用", 3 "打开"; 0 no reminder
    /// Extra use conditions: entries separated by "|", each a list of integers separated by ","; kind 3 (3, v):
    /// experience must be not full (v = 2) or full (v = 1); kind 2 (2, attribute, value, result): comparing the
    /// attribute with the value must give the result (1 greater, 2 smaller, 0 equal); kind 1 (1, attribute, other
    /// attribute, percent, result): attribute * 100 / other attribute compared with percent must give the result.
    std::string useItemConditions;
    /// Who may use it: 0 nobody directly, 1 any role, 2 only roles whose HeroQualification has a heroType, 3 only
    /// roles without one ("种族限制，无法使用" otherwise), 4 only the main role ("仅主角可使用").
    int32_t canUseType = 0;

    static constexpr const char* CONFIG_FILES[] = {"ItemTmpl_EquipTmpl", "ItemTmpl"};
    static KeyedTable<ItemTmpl>& configs();
    static const ItemTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
