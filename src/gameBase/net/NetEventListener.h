#pragma once

#include "Zevrin.CoreModule/Network/NetClient.h"
#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// A component that receives the events of the game channel, from its OnStart until it is destroyed. The latest
/// listener receives each event first.
class NetEventListener : public Component {
public:
    /// Return true when the event is handled. The remaining listeners then do not get it.
    virtual bool OnNetDisconnected(NetClient::ErrorCode ec) = 0;
    /// Return true when the packet is handled. The remaining listeners and the response handlers then do not get it.
    virtual bool OnNetRecived(Packet& p) = 0;

protected:
    /// Overrides must call these functions.
    void OnStart() override;
    void OnDestroy() override;
};

}  // namespace tyrsk
