-- The entry type. The game calls these by name and number of parameters, and skips what is missing (docs/hotfix.md).
local Main = class("KethraHotFix.Main")

function Main.OnLoaded()
    print("hot-fix module loaded")
end

-- Gets the packets claimed with HotFix.Current:AddDispatchPacket; this module claims none.
function Main.OnNetDispatch(packet)
    return false
end

-- The pocket world's enter button. The server chooses whose home it is: the player's, or the team leader's.
local HOME_POSTHOUSE = 1170000

class("KethraHotFix.map.MapMgr").SendEenterFuben = function(mapId, kind)
    local player = GameScene.CurrentPlayer
    if player then player:TryRequestPosthouseTeleport(0, HOME_POSTHOUSE) end
end

-- The game has buttons for features that live only in a module. This one lacks them, and says so.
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
