#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"
#include "gameCore/data/regions/BuffRegion.h"

namespace tyrsk {

/// The buffs of the unit that the player is looking at. No message route fills this region.
class OtherBuffRegion {
public:
    class OtherBuffListener {
    public:
        virtual void OnOtherBuffListDataInited() {}
        virtual void OnOtherBuffListUpdated() {}
        virtual void OnOtherBuffChanged(int32_t /*buffId*/) {}

    protected:
        ~OtherBuffListener() = default;
    };

    void AddOtherBuffListener(OtherBuffListener* listener) { otherBuffListeners.Add(listener); }
    void RemoveOtherBuffListener(OtherBuffListener* listener) { otherBuffListeners.Remove(listener); }

    /// Null until the region has received a buff of the unit.
    const BuffList* otherBuffList() const { return lookedAtBuffs ? &*lookedAtBuffs : nullptr; }
    std::shared_ptr<GameBuffData> GetOtherRoleBuffByGroupId(int32_t buffGroupId) const;

    /// Ignores buffs without a template.
    void InitOtherBuffList(const std::vector<tagBuffMsgInfo>& buffs);
    void UpdateOtherRoleBuff(const NET_SIS_add_role_buffer& data);
    void UpdateOtherRoleBuff(const NET_SIS_update_role_buffer& data);
    void UpdateOtherRoleBuff(const NET_SIS_remove_role_buffer& data);
    void ClearOtherBuffList() { lookedAtBuffs.reset(); }

private:
    ListenerList<OtherBuffListener> otherBuffListeners;
    std::optional<BuffList> lookedAtBuffs;
};

}  // namespace tyrsk
