/*
 * Holds relatives' records by id and tells listeners once per non-empty batch that something
 * changed. The callback names no id, so a listener looks up the records it needs through
 * GetRoleFamilyData.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "Zevrin.CoreModule/OrderedMap.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

namespace social {
struct FamilyRoleSync;
}

/// The records of relatives. They can belong to other families.
class RoleFamilyRegion {
public:
    class RoleFamilyListener {
    public:
        virtual void UpdateRoleFamilyDatas() {}

    protected:
        // Protected and not virtual, so a listener cannot be deleted through this interface.
        ~RoleFamilyListener() = default;
    };

    void AddRoleFamilyListener(RoleFamilyListener* listener) { roleFamilyListeners.Add(listener); }
    void RemoveRoleFamilyListener(RoleFamilyListener* listener) { roleFamilyListeners.Remove(listener); }

    void AddRoleFamilyDatas(const std::vector<social::FamilyRoleSync>& records);
    std::shared_ptr<social::FamilyRoleSync> GetRoleFamilyData(int32_t id) const;

private:
    ListenerList<RoleFamilyListener> roleFamilyListeners;
    OrderedMap<int32_t, std::shared_ptr<social::FamilyRoleSync>> roleFamilyDatas;
};

}  // namespace tyrsk
