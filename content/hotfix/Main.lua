-- The module's main type. The game finds its functions by name and number of parameters, and ignores missing ones
-- (docs/hotfix.md).
local Main = class("KethraHotFix.Main")

function Main.OnLoaded()
    print("hot-fix module loaded")
end

-- Receives the packets that the module has requested with HotFix.Current:AddDispatchPacket. This module requests none.
function Main.OnNetDispatch(packet)
    return false
end

-- 自动回收 (recycle automatically): recycles each new item of a class that the player has chosen. Keeps what may be the
-- player's own: moves within the player's containers do not call OnItemNewAdded, but an item that was sold, dropped or given
-- away can return.
local BAG = 1
local hasLeft = {} -- the ids of the items that the player has lost in this session

function Main.OnItemNumChanged(container, itemId, templateId, count)
    if count == 0 then hasLeft[itemId] = true end
end

-- The player takes an unsold item back from the market. He may have put it there in an earlier session.
function Main.OnItemGetBack(itemId)
    hasLeft[itemId] = true
end

-- Whether somebody has worn the piece, improved it or set a gem into it.
local function IsUsed(slot)
    local state = slot.equipSpec
    return state and (slot.item.nUseTimes > 0 or state.nLevel > 0 or state.nCurLevelExp > 0 or state.byLuck ~= 0 or
        slot:IsHaveGem())
end

function Main.OnItemNewAdded(container, itemId, templateId, count)
    local settings = PlayerSetting.Instance
    if container ~= BAG or hasLeft[itemId] or not settings.enabledAutoRecycle then return end
    local slot = DataCache.Instance:FindItem(BAG, itemId)
    local template = slot and slot.tmpl -- missing if the item is newer than the tables
    if not template or not settings:ExistRecycleType(template.recovery) or IsUsed(slot) then return end
    if settings.enabledExcellentEquipRecycle or not slot:IsExcellentEquip() then slot:Recycle() end
end

-- Handles the button that enters the pocket world. The server decides whether this is the home of the player or of the
-- team leader.
local HOME_POSTHOUSE = 1170000

class("KethraHotFix.map.MapMgr").SendEenterFuben = function(mapId, kind)
    local player = GameScene.CurrentPlayer
    if not player then return end
    player:TryRequestPosthouseTeleport(0, HOME_POSTHOUSE)
    GameUI.Instance:CloseView("HunDunView") -- the map may stay the same, and the window would cover the player
end

-- Some buttons of the game need features that only a hot-fix module can provide. This module does not have them, and
-- shows a message.
local function SayUnavailable()
    local ui = GameUI.Instance
    if ui then ui.floatingTips:Show(StringConfig.GetValue("HotFix_Unavailable")) end
end

function Main.SendExchangeRequest(roleId)
    SayUnavailable()
end

function Main.KickBrotherRole(roleId)
    SayUnavailable()
end

class("DravoHotFix.equip.EquipLevelUpView").TakeUpgradeEquip = SayUnavailable
