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

/// The buffs of every unit that the server has named.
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

    /// A unit that has a list keeps it.
    void InitRoleBuff(int32_t roleId, const std::vector<tagBuffMsgInfo>& buffs);
    void AddRoleBuff(const NET_SIS_add_role_buffer& data);
    void UpdateRoleBuff(const NET_SIS_update_role_buffer& data);
    void RemoveRoleBuff(const NET_SIS_remove_role_buffer& data);
    void ClearBuffList() { buffCache.clear(); }

    /// Null for a unit without a list.
    const BuffList* GetBuffs(int32_t roleID) const;
    const BuffList* GetPlayerBuffs() const;
    std::shared_ptr<GameBuffData> GetRoleBuffById(int32_t roleID, int32_t buffId) const;
    /// A group of 1,000,000 or more is taken for a buff's id, and stands for its group.
    std::shared_ptr<GameBuffData> GetRoleBuffByGroupId(int32_t roleID, int32_t buffGroup) const;
    bool CheckHaveTypeBuff(int32_t specialType, int32_t roleID) const;
    /// Only these two take the id 0 for the player.
    bool CheckHaveBuff(int32_t buff, int32_t roleID = 0) const;
    bool CheckHaveBuffGroup(int32_t buff, int32_t roleID = 0) const;

private:
    ListenerList<BuffListener> roleBuffListeners;
    std::unordered_map<int32_t, BuffList> buffCache;
};

}  // namespace tyrsk
