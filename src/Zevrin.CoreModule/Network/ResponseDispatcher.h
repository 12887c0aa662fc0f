#pragma once

#include <functional>
#include <unordered_map>

#include "Zevrin.CoreModule/Network/Packet.h"

namespace zevrin {

/// Calls a handler once, for the next packet of the class that it was registered for. Main thread only.
class ResponseDispatcher {
public:
    using INetRecivedCallBack = std::function<void(Packet&)>;

    /// Registers `handler(T* reply)` and replaces an earlier handler for T. `reply` is null when the packet cannot be
    /// decoded, and is valid only during the call.
    template <DataObject T, class Handler>
    void Register(Handler handler) {
        Register(TypeOf<T>(), [handler = std::move(handler)](Packet& p) mutable { handler(p.TryGet<T>().Get()); });
    }

    /// Registers a callback for a class that is known only at run time. The callback must decode the packet itself.
    void Register(const TypeInfo& type, INetRecivedCallBack callback);

    /// Calls the handler for the packet's class; returns false when there is none. The handler is removed before the
    /// call, so it may register a new one.
    bool Dispatch(Packet& p);

    void Clear() { handlerDic.clear(); }

private:
    std::unordered_map<int32_t, INetRecivedCallBack> handlerDic;
};

}  // namespace zevrin
