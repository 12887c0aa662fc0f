#pragma once

#include <functional>
#include <unordered_map>

#include "Zevrin.CoreModule/Network/Packet.h"

namespace zevrin {

/// Handlers that each wait for one packet of some class. Main thread only.
class ResponseDispatcher {
public:
    using INetRecivedCallBack = std::function<void(Packet&)>;

    /// `handler(T* reply)` gets null when the reply does not decode; the reply is on loan for the call.
    /// Replaces a handler that still waits for the same class.
    template <DataObject T, class Handler>
    void Register(Handler handler) {
        Register(TypeOf<T>(), [handler = std::move(handler)](Packet& p) mutable { handler(p.TryGet<T>().Get()); });
    }

    /// For a class that is known only at run time; the callback decodes the packet.
    void Register(const TypeInfo& type, INetRecivedCallBack callback);

    /// Whether a handler took the packet. It is removed before it runs, so it may register its successor.
    bool Dispatch(Packet& p);

    void Clear() { handlerDic.clear(); }

private:
    std::unordered_map<int32_t, INetRecivedCallBack> handlerDic;
};

}  // namespace zevrin
