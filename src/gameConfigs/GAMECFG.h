#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace tyrsk {

/// The game's tunables. The field names are the keys of the file "GAMECFG". Read a value each time it is needed, so
/// that a reload or the console takes effect. Fields without a comment are there for the hot-fix module.
struct GAMECFG {
    /// Base global skill cooldown in seconds; the player's cooldown is skill_gcd / (1 + attack acceleration).
    float skill_gcd = 1;
    /// Key of the HMAC-SHA1 signature of payment receipts, 16 ASCII letters; set by the deployment.
    std::string encryptKey;
    /// Trade tax in percent shown on stall and trading sales; a stall sale yields total - ceil(total * tax / 100).
    int32_t trade_tax = 5;
    int32_t stallGridNum = 50;       // number of slots of a player stall
    int32_t AutoDevourItemNum = 50;  // limit of the number of item templates in the player's auto-devour list
    /// Slot count of each item container, indexed by container type 0-6; the bag (1) and the role warehouse (4)
    /// take their sizes from the server instead; container 5 holds the equipment.
    std::vector<int32_t> defaultItemContainerSize = {8, 50, 16, 100, 100, 24, 8};
    /// Per profession on the role-creation view (index = profession tab): 0 only the first sex may be chosen, 1
    /// only the second, 2 both (the first preselected).
    std::vector<int32_t> defaultProfSexType = {2, 2, 2};
    /// Attribute types whose values are shown as percentages (value / 100, two decimals, "%").
    std::vector<int32_t> showPercentAtt = {16,  17,  19,  20,  21,  22,  27,  39,  40,  41,  43,  44,  46,  47,  48,
                                           49,  50,  51,  52,  53,  54,  67,  68,  69,  70,  78,  79,  80,  83,  84,
                                           85,  86,  87,  89,  90,  91,  92,  93,  94,  99,  101, 103, 106, 107, 108,
                                           109, 110, 111, 112, 113, 114, 115, 116, 118, 138, 139, 140, 141, 142, 143};
    /// A second list of attribute types shown as percentages.
    std::vector<int32_t> showOtherPercentAtt = {12, 13, 14, 15, 16, 17, 19, 34, 35, 36, 37, 40, 41, 42, 43,
                                                44, 45, 46, 47, 48, 49, 50, 51, 52, 54, 55, 56, 57, 58, 59,
                                                64, 66, 67, 68, 70, 71, 72, 73, 74, 75, 76, 78, 79};
    float syncGap = 0.05f;
    int32_t teamMemberMaxNum = 10;  // largest team size
    /// Silver paid for one world-chat message (and one team broadcast); sending is refused when the bag silver is
    /// lower.
    int32_t worldChatCost = 2000;
    int32_t gameEffectMaxNum = 128;  // capacity of the scene-effect list
    float autoLockTargetArea = 8;    // radius in world units of automatic target search
    /// Extra repair money per point of luck (absolute value) of the item in equipment slot 0.
    int32_t durabilityLuckyCostMoney = 10000;
    /// Extra repair money per strengthen level of the item in equipment slot 0.
    int32_t durabilityLevelCostMoney = 5000;
    /// When a worn item's durability ratio (current / maximum) falls below this after a change, the text
    /// "E_Client_413" with the item name goes to the simple chat (not for equipment position 15).
    float durabilityRemind = 0.15f;
    float pickupRange = 0.25f;          // squared distance within which the player picks up a loot item
    int32_t pickupGapTicks = 10000000;  // least time between two pickup error tips, in 100 ns ticks (1 s)
    /// PK value at or above which a role's name is drawn red and the role counts as an attackable enemy.
    int32_t redNamePKValue = 2;
    int32_t enablePlayerCollider = 0;
    float playerMovePredictedTolerance = 0.0005f;
    bool ignorePlayerPetCollider = true;  // the player's own pets take no part in collisions
    bool ignoreOtherPetCollider = false;  // other roles' pets take no part in collisions
    /// Above 0, the map's block grid may be drawn; the value is handed to the grid drawer.
    int32_t debugShowMapGrid = 3;
    int32_t findPathMaxWidth = 1000;  // width of the path finder's cell buffer
    /// Height of the path finder's cell buffer (buffer = width * height cells).
    int32_t findPathMaxHeight = 1000;
    int32_t findPathMaxTimes = 50000;      // largest number of search steps of one path search
    int32_t enableAutoFightPick = 0;       // above 0, automatic fighting and automatic questing pick up loot
    int32_t autoFightPickBagReserve = 10;  // automatic pickup stops while the bag has fewer free slots than this
    /// Automatic fighting leaves monsters that belong to other players alone.
    bool autoFightExcludeOthersBelongingMonster = true;
    int32_t autoFightPickItemRange = 10;           // search radius of automatic pickup
    bool autoFightCanPickOtherBelongItem = false;  // automatic pickup also takes loot owned by others
    int32_t heartbeatTimeout = 60000;              // heartbeat time-out of the game channel in ms
    int32_t pingTimeGap = 3000;                    // ping interval of the game channel in ms
    /// Shows the quest panel of the HUD and the quests of NPC dialogs; when true the guide panel is off.
    bool enableQuest = true;
    bool enableGuide = false;                  // when enableQuest is false, shows the new-player guide panel instead
    bool enableDownloadABInBackground = true;  // lets the background archive updater run after start-up
    int32_t tradeingManagerCostRatio = 1;      // trading listing fee = min(total price * ratio, tradeingManagerCostMax)
    int32_t tradeingManagerCostMax = 100000;   // upper bound of the trading listing fee
    int32_t tradeingItemLastTimeHour = 12;     // hours a trading listing stays up
    /// Default skill ids used by automatic fighting, separated by "-"; used when the role's own preference list is
    /// empty.
    std::string autoFightSkills;
    int32_t maxBuffEffectId = 4;
    /// Distance at which automatic questing talks to an NPC to accept or hand in a quest.
    float npcExchangeDistance = 1;
    bool useFadeLoadingChangeScene = true;  // scene changes after the first use the fading loading screen
    /// Ascending thresholds grading an attribute bar: the grade is the last index whose threshold is at most value
    /// / maximum; no entries means grade 0.
    std::vector<float> AbilityRate;
    bool enableMoveFree = false;  // the player moves freely instead of from grid cell to grid cell
    bool enable3DMode = false;    // 3D placement for map clicks, the small map and loot items
    bool enableMoveWalk = false;  // moves use the walking gait where a move allows it
    int32_t maxAdjustDirectionMoveBlock = 3;
    int32_t headTextSizeUnit = 26;
    int32_t headTextSizeTittle = 26;
    int32_t headTextSizeLoot = 22;         // font size of loot name labels
    float combineAptitudeLimitMin = 0.7f;  // pet combination preview: lowest factor applied to an aptitude
    float combineAptitudeLimitMax = 1.2f;  // pet combination preview: highest factor applied to an aptitude
    /// Capacity of the batched HP-bar mesh (8 vertices per bar) and of the batched shadow mesh (4 per shadow).
    int32_t maxDrawHpBarCount = 64;
    int32_t rewardQuestNum = 5;               // number of entries of the reward-quest list
    int32_t arenaAwakenCost = 200;            // arena: cost shown before the awaken action
    int32_t arenaAddChallengeCost = 200;      // arena: cost of one more challenge
    int32_t arenaChangeCost = 1000;           // arena: cost of changing the opponents
    int32_t arenaRefreshChallengeCost = 200;  // arena: cost of refreshing the challenge
    int32_t petMaxQualificationLockNum = 10;  // lock-counter value that marks a pet aptitude as locked
    int32_t petMaxSkillLockNum = 10;          // lock-counter value that marks a pet's skills as locked
    int32_t petMaxGrowUpLockNum = 10;         // lock-counter value that marks a pet's growth as locked
    int32_t petMaxGrowUpVlue = 15000;         // growth value from which the pet data panel shows the top mark
    int32_t petMaxSkillNum = 5;
    int32_t buyCoin = 1003007;
    int32_t skillBookFusionCost0 = 1003016;
    int32_t skillBookFusionCost1 = 1003019;
    int32_t petListExpandCost = 1003031;  // item template id consumed to enlarge the pet list
    float FOV_Distance_Min = 4.8f;
    float FOV_Distance_Max = 19.2f;
    /// Reference size of the 2D camera: its scale factor is current size / this.
    float FOV_Distance_Def = 7.2f;
    /// Attribute values at or above it are ratios, shown as (value - ratioLimit) / 100 with "%".
    int32_t ratioLimit = 1000000000;
    int32_t secondsToDay = 10;           // real seconds per in-game day (30 days make a month, 360 a year)
    int32_t scanPointUpdateOffset = 20;  // drag distance after which the visual-field scan point moves
    /// Total of the HDZ progress: shown percent = (type id mod 2000) * 100 / total.
    int32_t HunDunZhuTotalNum = 10;
    int32_t RoleMsgPopLifeTime = 10;  // seconds a message bubble over a role stays
    /// Accumulated time a building record needs before its rebirth action is allowed.
    int32_t HuanHunNeed = 0;
    /// Least age in in-game years (age in days / 360) for the marriage candidate list.
    int32_t marryLimitAge = 16;
    /// Names shown by the breakthrough pass game, indexed by passes made (0-6, capped at 6).
    std::vector<std::string> ManaPassAcupoint = {"手少阳穴", "足少阳穴", "手阳明穴", "手太阳穴",
                                                 "足太阴经", "任脉",     "督脉"};
    /// Account user ids for which the chat view shows the GM button and the GM panel stays open.
    std::vector<std::string> GMAccountList;
    int32_t DoublePracticeTime = 60;  // seconds of the progress bar of double practice
    /// Number of guild-warehouse sales, shown as the used count, "/" and this limit.
    int32_t GuildWareSellTimes = 2;
    int32_t ChatSendTimeInterval = 5;  // least seconds between two chat messages
    /// Window in seconds for the repeated-message check; the chat keeps the last ChatSendSameTimeInterval /
    /// ChatSendTimeInterval messages (all of that window when the interval is 0 or less).
    int32_t ChatSendSameTimeInterval = 60;
    int32_t RebirthTipMeritNum = 3;
    int32_t MainSkillMaxNum = 3;    // main skill slots on the cultivation-method panel
    int32_t SubSkillMaxNum = 4;     // sub skill slots on the cultivation-method panel
    int32_t OtherSkillMaxNum = 50;  // other skill slots on the cultivation-method panel
    bool IsEnableAntiAddiction = false;
    int32_t LimitEnterHDZPKValue = 100;  // entering the HDZ area is allowed only with a PK value below this
    /// Production proficiency thresholds: a proficiency below entry j has degree j; at or above the last entry,
    /// degree 8.
    std::vector<int32_t> ProduceProficiencyLv = {50, 150, 450, 1000, 2000, 4000, 8000, 12000, 24000};
    /// Per proficiency degree, the added chance shown in the tooltip, in hundredths (value * 0.01).
    std::vector<int32_t> ProduceProficiencyAddProb = {16, 17, 19, 20, 21, 22, 27, 39, 40};
    /// Per proficiency degree, the great-success chance shown, in hundredths.
    std::vector<int32_t> ProduceProficiencyGreatProb = {16, 17, 19, 20, 21, 22, 27, 39, 40};
    /// Per proficiency degree, the speed bonus shown, in hundredths.
    std::vector<int32_t> ProduceProficiencySpeed = {16, 17, 19, 20, 21, 22, 27, 39, 40};
    std::vector<int32_t> MallShopGiftRewardShow;     // mall gift rewards to show (read by the hot-fix module)
    std::vector<int32_t> MallShopGiftRewardShowNum;  // counts of those rewards (read by the hot-fix module)

    static GAMECFG& Instance();

    /// Overwrites the fields that the JSON object names; an empty text does nothing. Throws on malformed text.
    void LoadConfig(std::string_view text);

    /// Sets one number, flag or text field from its text form. Gives the error to show, or nothing on success.
    std::optional<std::string> Set(std::string_view var, std::optional<std::string_view> val);
};

}  // namespace tyrsk
