#pragma once

#include <cstdint>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

/// The arranged marriage for which the two sides are choosing the partners.
class MarryRegion {
public:
    /// Notified in the order of registration.
    class MarryDataListener {
    public:
        virtual void OtherRoleChange(int32_t /*roleID*/) {}
        /// The server has refused the disciple whom the player has chosen.
        virtual void OwnRoleRefused() {}
        virtual void OtherConfirmChange(int32_t /*dwRoleId*/, bool /*confirm*/) {}
        virtual void MarryResultHandler(bool /*result*/) {}

    protected:
        ~MarryDataListener() = default;
    };

    void AddMarryDataListener(MarryDataListener* listener) { marryDataListeners.Add(listener); }
    void RemoveMarryDataListener(MarryDataListener* listener) { marryDataListeners.Remove(listener); }

    /// The id of the partner whom the other side has chosen, or 0.
    int32_t MarryOherRoleID() const { return marryOtherRoleID; }

    void SetMarryOtherRole(int32_t roleId);
    /// The next three functions only notify the listeners.
    void OnMarryRoleRefused();
    void UpdateMarryOtherConfirmInfo(int32_t roleId, bool confirm);
    void MarryResultHandler(bool result);
    void ClearMarryCaches() { marryOtherRoleID = 0; }

private:
    ListenerList<MarryDataListener> marryDataListeners;
    int32_t marryOtherRoleID = 0;
};

}  // namespace tyrsk
