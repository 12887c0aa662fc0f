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

-- 自动回收 (recycle automatically): as soon as the bag gets an item of a class that the player has chosen, recycles all such
-- items.
local BAG = 1

local function RecycleAfterGain(container, itemId, templateId, count)
    local settings = PlayerSetting.Instance
    if container ~= BAG or count == 0 or not settings.enabledAutoRecycle then return end
    local template = ItemTmpl.Find(templateId) -- missing if the item is newer than the tables
    if template and settings:ExistRecycleType(template.recovery) then DataCache.Instance:RecycleItems() end
end

Main.OnItemNewAdded = RecycleAfterGain
Main.OnItemNumChanged = RecycleAfterGain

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
