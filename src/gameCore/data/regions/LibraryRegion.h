#pragma once

#include <cstdint>
#include <set>

#include "Zevrin.CoreModule/ListenerList.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

namespace skill {
struct S2C_ActivateSkillStore;
struct S2C_InitSkillStore;
}  // namespace skill

/// The skills that have been activated in the skill library, by short id.
class LibraryRegion {
public:
    /// Notified in the order of registration.
    class LibraryListener {
    public:
        virtual void InitHandler() {}
        virtual void UpdateHandler(int32_t /*skillID*/) {}

    protected:
        ~LibraryListener() = default;
    };

    void AddLibraryListener(LibraryListener* listener) { libraryListeners.Add(listener); }
    void RemoveLibraryListener(LibraryListener* listener) { libraryListeners.Remove(listener); }

    const std::set<int32_t>& LibraryCache() const { return libraryCache; }
    bool IsSkillActivated(int32_t skillID) const { return libraryCache.contains(skillID); }
    int GetLibrarySkillNum() const { return static_cast<int>(libraryCache.size()); }

    /// Adds the skills to those that are already stored.
    void InitLibrary(const skill::S2C_InitSkillStore& data);
    void LibraryUpdate(const skill::S2C_ActivateSkillStore& data);

private:
    ListenerList<LibraryListener> libraryListeners;
    std::set<int32_t> libraryCache;
};

}  // namespace tyrsk
