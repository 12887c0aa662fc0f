#pragma once

#include <memory>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

struct S2C_UpdateForceSingleData;

namespace dulm {
struct ForceData;
struct S2C_SetHomeModel;
}  // namespace dulm

/// The record of the player's family (`Force`).
class ForceRegion {
public:
    class IForceDataListener {
    public:
        virtual void OnInited(const dulm::ForceData& /*data*/) {}
        virtual void OnUpdated(const dulm::ForceData& /*data*/) {}

    protected:
        ~IForceDataListener() = default;
    };

    void AddForceDataListener(IForceDataListener* listener) { forceDataListeners.Add(listener); }
    void RemoveForceDataListener(IForceDataListener* listener) { forceDataListeners.Remove(listener); }

    ForceRegion();

    /// Never null; its id is 0 until the record has arrived.
    std::shared_ptr<dulm::ForceData> playerForceData() const { return forceData; }
    /// Whether a layout has been chosen for the pocket world.
    bool HaveHomeModel() const;

    /// Sends a request at every call, even if the record has arrived.
    void TryRequestForceData();
    /// The caller must also pass the same record to DataPool, which keeps its buildings up to date.
    void InitForceData(std::shared_ptr<dulm::ForceData> data);
    /// Ignores the record of another family if the player's family is already known.
    void UpdateForceData(std::shared_ptr<dulm::ForceData> data);
    /// Does not notify the listeners.
    void UpdateForceSingleData(const S2C_UpdateForceSingleData& data);
    /// Stores the chosen layout. Also raises HomeLayoutChosen, which makes the client request new places for all
    /// buildings, unless the layout is unknown.
    void UpdateHomeModel(const dulm::S2C_SetHomeModel& data);

private:
    ListenerList<IForceDataListener> forceDataListeners;
    std::shared_ptr<dulm::ForceData> forceData;
};

}  // namespace tyrsk
