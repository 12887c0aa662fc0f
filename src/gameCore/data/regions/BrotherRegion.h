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

/// The player's sworn siblings. The server always sends the complete list.
class BrotherRegion {
public:
    class BrotherListener {
    public:
        virtual void OnBrotherListDataInited() {}
        /// The player's own brotherhood values have changed, not the list.
        virtual void OnBrotherListUpdated() {}

    protected:
        ~BrotherListener() = default;
    };

    void AddBrotherListener(BrotherListener* listener) { BrotherListeners.Add(listener); }
    void RemoveBrotherListener(BrotherListener* listener) { BrotherListeners.Remove(listener); }

    /// Null until the server has sent the list. Each new list is a new object, so call this again in
    /// OnBrotherListDataInited.
    std::shared_ptr<const std::vector<social::SBrotherMemberSync>> PlayerBrotherList() const {
        return playerBrotherList;
    }
    /// -1 when the role is not listed.
    int FindBrotherIndex(int32_t roleId) const;
    /// How the player addresses the sibling at `brotherPos`, where 0 is the eldest. Any `sex` other than 0 is male.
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
