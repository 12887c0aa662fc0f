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

/// The record of the player's clan.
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
    /// Whether the pocket world has a layout.
    bool HaveHomeModel() const;

    /// Sends at every call.
    void TryRequestForceData();
    /// Give DataPool the same record, which keeps its buildings current.
    void InitForceData(std::shared_ptr<dulm::ForceData> data);
    /// Another force's record is ignored.
    void UpdateForceData(std::shared_ptr<dulm::ForceData> data);
    /// Nobody is told.
    void UpdateForceSingleData(const S2C_UpdateForceSingleData& data);
    /// Also asks the server to move every building into the areas of the new layout.
    void UpdateHomeModel(const dulm::S2C_SetHomeModel& data);

private:
    ListenerList<IForceDataListener> forceDataListeners;
    std::shared_ptr<dulm::ForceData> playerForceData_;
};

}  // namespace tyrsk
