#pragma once

#include <memory>

#include "Zevrin.CoreModule/Buffers.h"

namespace sandbox {

/// An accepted TCP connection. No call blocks; after an error it is closed.
class Socket {
public:
    struct Impl;
    explicit Socket(std::unique_ptr<Impl> impl);
    ~Socket();

    bool IsOpen() const;
    /// 0 once the connection has ended.
    int PeerPort() const;
    /// Both answer how many bytes they moved.
    size_t Read(zevrin::Segment target);
    size_t Write(zevrin::ConstSegment bytes);
    void Close();
    /// Closes so that the peer gets an error instead of an orderly end.
    void Reset();

private:
    std::unique_ptr<Impl> impl;
};

/// Listens on a free loopback port.
class Listener {
public:
    Listener();
    ~Listener();

    int Port() const;
    /// Null when nobody is waiting.
    std::unique_ptr<Socket> Accept();

private:
    struct Impl;
    std::unique_ptr<Impl> impl;
};

}  // namespace sandbox
