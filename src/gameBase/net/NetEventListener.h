#pragma once

#include "Zevrin.CoreModule/Network/NetClient.h"
#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// A component that hears the game channel from its first frame until it is destroyed. The one that started last is
/// asked first.
class NetEventListener : public Component {
public:
    /// True takes the event from the listeners behind.
    virtual bool OnNetDisconnected(NetClient::ErrorCode ec) = 0;
    /// True takes the packet from the listeners behind and from the channel's response handlers.
    virtual bool OnNetRecived(Packet& p) = 0;

protected:
    /// An override must call these.
    void OnStart() override;
    void OnDestroy() override;
};

}  // namespace tyrsk
