#pragma once

#include <memory>

#include "Zevrin.CoreModule/Buffers.h"

namespace sandbox {

/// An accepted TCP connection. Its functions never block. After an error it is closed.
class Socket {
public:
    struct Impl;
    explicit Socket(std::unique_ptr<Impl> impl);
    ~Socket();

    bool IsOpen() const;
    /// Returns 0 after the connection has ended.
    int PeerPort() const;
    /// Read and Write return the number of bytes that they have received or sent.
    size_t Read(zevrin::Segment target);
    size_t Write(zevrin::ConstSegment bytes);
    void Close();
    /// Closes the connection in such a way that the client gets an error.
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
    /// Returns null if no client is waiting.
    std::unique_ptr<Socket> Accept();

private:
    struct Impl;
    std::unique_ptr<Impl> impl;
};

}  // namespace sandbox
