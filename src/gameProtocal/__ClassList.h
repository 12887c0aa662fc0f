#pragma once

namespace tyrsk {

/// Registers the message classes of registry/ in the TypeCodeTable of the process.
class __ClassList {
public:
    /// Registers every class. A second call changes nothing, but logs an error for each class.
    static void OnRuntimeInitialize();

    /// Registers every class unless that has been done. Start-up code must use this function, because a process may
    /// start several clients and a sandbox, which share one table. Thread-safe.
    static void EnsureInitialized();
};

}  // namespace tyrsk
