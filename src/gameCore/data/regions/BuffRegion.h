#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/BuffList.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

struct GameBuffData;
struct NET_SIS_add_role_buffer;
struct NET_SIS_remove_role_buffer;
struct NET_SIS_update_role_buffer;
struct tagBuffMsgInfo;

/// The buffs of all units for which the server has sent any.
class BuffRegion {
public:
    class BuffListener {
    public:
        virtual void OnRoleBuffInit(int32_t /*roleId*/) {}
        virtual void OnBuffListUpdated(int32_t /*roleId*/) {}
        virtual void OnUpdateBuff(int32_t /*roleID*/, int32_t /*buffID*/) {}

    protected:
        ~BuffListener() = default;
    };

    void AddBuffListener(BuffListener* listener) { roleBuffListeners.Add(listener); }
    void RemoveBuffListener(BuffListener* listener) { roleBuffListeners.Remove(listener); }

    /// Keeps the old buffs of a unit that already has a list. Notifies the listeners in both cases.
    void InitRoleBuff(int32_t roleId, const std::vector<tagBuffMsgInfo>& buffs);
    void AddRoleBuff(const NET_SIS_add_role_buffer& data);
    void UpdateRoleBuff(const NET_SIS_update_role_buffer& data);
    void RemoveRoleBuff(const NET_SIS_remove_role_buffer& data);
    void ClearBuffList() { buffCache.clear(); }

    /// Null for a unit without a list.
    const BuffList* GetBuffs(int32_t roleID) const;
    const BuffList* GetPlayerBuffs() const;
    std::shared_ptr<GameBuffData> GetRoleBuffById(int32_t roleID, int32_t buffId) const;
    /// `buffGroup` may also be the id of a buff in the group. Such an id is 1,000,000 or more.
    std::shared_ptr<GameBuffData> GetRoleBuffByGroupId(int32_t roleID, int32_t buffGroup) const;
    bool CheckHaveTypeBuff(int32_t specialType, int32_t roleID) const;
    /// In this class, only the next two functions accept the role id 0 for the player's role.
    bool CheckHaveBuff(int32_t buff, int32_t roleID = 0) const;
    bool CheckHaveBuffGroup(int32_t buff, int32_t roleID = 0) const;

private:
    ListenerList<BuffListener> roleBuffListeners;
    std::unordered_map<int32_t, BuffList> buffCache;
};

}  // namespace tyrsk
