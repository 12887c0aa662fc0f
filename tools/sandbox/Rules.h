#pragma once

#include <functional>

#include "Zevrin.CoreModule/Events.h"
#include "sandbox/Session.h"

// An area states its rules in files of its own, in its folder:
//
//     ANSWER(NET_SIC_heartbeat) {                    // has `session` and `request`
//         session.Send(NET_SIS_heartbeat{request.sendTime});
//     }
//
//     ON(Tick) { Monsters::Instance().Wander(event.seconds); }
//
// Any struct can be an event: areas that must not know each other meet through Raise and ON. The world lives in
// Singletons, which belong to the sandbox's own runtime.

#define ANSWER(Request) SANDBOX_ANSWER(Request, ZEVRIN_JOIN(Answer, __COUNTER__))

namespace sandbox {

/// Once in every update, after the requests have been answered.
struct Tick {
    float seconds;
};

/// The session ends right after this.
struct SessionClosed {
    Session& session;
};

using Answer = std::function<void(Session&, const Packet&)>;

template <DataObject Request, class Handler>
Answer Decoding(Handler handler) {
    return [handler](Session& session, const Packet& packet) {
        Request request;
        if (packet.TryGet(request)) handler(session, request);
    };
}

/// What ANSWER has registered.
class Rules {
public:
    /// Throws for a second answer to the same request.
    static bool AddAnswer(int32_t code, Answer answer);
    static const Answer* FindAnswer(int32_t code);
};

}  // namespace sandbox

#define SANDBOX_ANSWER(Request, name)                                                                   \
    static void name(::sandbox::Session&, const Request&);                                              \
    [[maybe_unused]] static const bool ZEVRIN_JOIN(k, name) =                                           \
        ::sandbox::Rules::AddAnswer(::zevrin::TypeCodeOf<Request>, ::sandbox::Decoding<Request>(name)); \
    static void name(::sandbox::Session& session, const Request& request)
