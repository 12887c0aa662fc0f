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
    std::shared_ptr<dulm::ForceData> playerForceData() const { return playerForceData_; }
    /// Whether a layout has been chosen for the pocket world.
    bool HaveHomeModel() const;

    /// Sends a request at every call, even if the record has arrived.
    void TryRequestForceData();
    /// Also pass the same record to DataPool, which keeps its buildings up to date.
    void InitForceData(std::shared_ptr<dulm::ForceData> data);
    /// Ignores the record of another family.
    void UpdateForceData(std::shared_ptr<dulm::ForceData> data);
    /// Does not notify the listeners.
    void UpdateForceSingleData(const S2C_UpdateForceSingleData& data);
    /// Also raises HomeLayoutChosen, which makes the client request new places for all buildings.
    void UpdateHomeModel(const dulm::S2C_SetHomeModel& data);

private:
    ListenerList<IForceDataListener> forceDataListeners;
    std::shared_ptr<dulm::ForceData> playerForceData_;
};

}  // namespace tyrsk
