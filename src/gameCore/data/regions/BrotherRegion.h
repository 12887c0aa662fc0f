#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

namespace social {
struct NET_S2C_SyncBrotherMemberList;
struct SBrotherMemberSync;
}  // namespace social

/// The player's sworn siblings. The list only ever arrives whole.
class BrotherRegion {
public:
    class BrotherListener {
    public:
        virtual void OnBrotherListDataInited() {}
        /// The player's own values.
        virtual void OnBrotherListUpdated() {}

    protected:
        ~BrotherListener() = default;
    };

    void AddBrotherListener(BrotherListener* listener) { BrotherListeners.Add(listener); }
    void RemoveBrotherListener(BrotherListener* listener) { BrotherListeners.Remove(listener); }

    /// Null until it has arrived. A whole new list is another object: read it again when told.
    std::shared_ptr<const std::vector<social::SBrotherMemberSync>> PlayerBrotherList() const {
        return playerBrotherList;
    }
    /// -1 when the role is not listed.
    int FindBrotherIndex(int32_t roleId) const;
    /// What the player calls the sibling at that position, 0 being the eldest. A `sex` other than 0 is male.
    std::string GetOtherBrotherDesc(uint8_t brotherPos, uint8_t sex) const;

    void TryRequestPlayerBrotherList();
    void RequestRefreshPlayerBrotherList();
    void InitPlayerBrotherList(const social::NET_S2C_SyncBrotherMemberList& data);
    void OnBrotherListUpdated() { BrotherListeners.Notify(&BrotherListener::OnBrotherListUpdated); }
    void ClearBrotherList() { playerBrotherList.reset(); }

private:
    ListenerList<BrotherListener> BrotherListeners;
    std::shared_ptr<std::vector<social::SBrotherMemberSync>> playerBrotherList;
};

}  // namespace tyrsk
