#pragma once

#include <cstdint>
#include <memory>

#include "Zevrin.CoreModule/ListenerList.h"
#include "Zevrin.CoreModule/OrderedMap.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

struct BaseRoleSync;

/// A child has been added to or removed from the unborn children of the player's family.
struct FetusListChanged {};

/// The unborn children of the player's family.
class FetusRegion {
public:
    /// Notified in the order of registration.
    class FetusListener {
    public:
        virtual void UpdateOrAddFetus(const std::shared_ptr<BaseRoleSync>& /*fetusData*/) {}
        virtual void RemoveFetus(int32_t /*dwId*/) {}

    protected:
        ~FetusListener() = default;
    };

    void AddFetusListener(FetusListener* listener) { fetusListeners.Add(listener); }
    void RemoveFetusListener(FetusListener* listener) { fetusListeners.Remove(listener); }

    const OrderedMap<int32_t, std::shared_ptr<BaseRoleSync>>& Fetuses() const { return fetuses; }

    void AddFetus(const BaseRoleSync& data);
    void RemoveFetus(int32_t dwId);
    void UpdateFetusOwner(int32_t dwId, uint8_t owner);

private:
    ListenerList<FetusListener> fetusListeners;
    OrderedMap<int32_t, std::shared_ptr<BaseRoleSync>> fetuses;
};

}  // namespace tyrsk
