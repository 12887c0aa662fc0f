#pragma once

namespace tyrsk {

/// Enters the protocol's classes (listed in registry/) in the process's TypeCodeTable.
class __ClassList {
public:
    /// Registers every class. A second call logs one conflict for each and changes nothing.
    static void OnRuntimeInitialize();

    /// Registers them unless that has been done. The table outlives every runtime and a process may start several
    /// clients and a sandbox, so this is the call for start-up code. Safe on any thread.
    static void EnsureInitialized();
};

}  // namespace tyrsk
