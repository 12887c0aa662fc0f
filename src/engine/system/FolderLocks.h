#pragma once

#include <map>
#include <string>

#include "Zevrin.CoreModule/Runtime.h"

namespace engine {

/// Keeps other clients out of the folders that this one writes to, for as long as it runs.
class FolderLocks : public zevrin::Singleton<FolderLocks> {
public:
    ~FolderLocks() { Release(); }

    /// Makes the folder when it is missing. False when another client has it; one that cannot be locked at all, as on
    /// some network drives, counts as free.
    bool Claim(const std::string& folder);
    void Release();

private:
    std::map<std::string, int> held;
};

}  // namespace engine
