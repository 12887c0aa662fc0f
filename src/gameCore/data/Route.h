#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Any.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Network/Packet.h"
#include "gameBase/Prelude.h"

// A route handles one kind of server message. It registers itself, in a .cpp file of its area, inside namespace
// tyrsk::routes:
//
//     ROUTE(team::NET_SIS_change_leader) {
//         if (!Refused("E_Team", msg.dw_error_code)) Cache<TeamRegion>().UpdatePlayerTeamData(msg);
//     }
//
// The body runs only after the whole message has been decoded. `msg` returns to its pool afterwards, so copy what you
// want to keep.

/// Handles the message. No later listener receives the packet.
#define ROUTE(Message) ROUTE_DECODING(Message, kTaken, ROUTE_NAME(__COUNTER__))
/// Like ROUTE, but the next listener, the hot-fix bridge, also receives the packet.
#define ROUTE_PASSING_ON(Message) ROUTE_DECODING(Message, kPassesOn, ROUTE_NAME(__COUNTER__))
/// For the few routes that decode `packet` themselves. The body returns kTaken or kPassesOn.
#define ROUTE_PACKET(Message) ROUTE_UNDECODED(Message, ROUTE_NAME(__COUNTER__))

namespace tyrsk::routes {

inline constexpr bool kTaken = true;
inline constexpr bool kPassesOn = false;

using Handler = bool (*)(Packet& packet);

/// Null for a message without a route.
Handler Find(int32_t typeCode);

// Helpers for the bodies of routes

/// Whether this is the player's own role (the leader), even while another unit is controlled.
bool IsPlayerRole(int32_t roleId);

/// Shows the text with this key as a toast.
void TipKey(std::string_view key);
/// Shows the text with the key "<area>_<code>" as a toast, even for code 0.
void ErrorTip(std::string_view area, int32_t code);
/// Returns true and shows the error tip when `code` is not 0.
bool Refused(std::string_view area, int32_t code);
/// Like Refused, but for messages in which a negative code means success.
bool RefusedAboveZero(std::string_view area, int32_t code);

/// Adds a line to the message log. Does nothing while there is no GameUI.
void ShowRecord(std::string_view text, bool collapse = true);

// What the macros expand to

struct Registration {
    /// Throws when the message already has a route. This ends the program at its start.
    Registration(int32_t typeCode, Handler handler, const char* messageName);
};

template <class Message, void (*Steps)(const Message&), bool result>
bool Decoding(Packet& packet) {
    if (const auto message = packet.TryGet<Message>()) Steps(*message);
    return result;
}

}  // namespace tyrsk::routes

#define ROUTE_JOIN(a, b) a##b
#define ROUTE_NAME(number) ROUTE_JOIN(Route, number)
#define ROUTE_REGISTER(Message, Name, ...) \
    static const Registration ROUTE_JOIN(Name, Registration)(TypeCodeOf<Message>, __VA_ARGS__, #Message)
#define ROUTE_DECODING(Message, result, Name)                       \
    static void Name(const Message& msg);                           \
    ROUTE_REGISTER(Message, Name, Decoding<Message, Name, result>); \
    static void Name([[maybe_unused]] const Message& msg)
#define ROUTE_UNDECODED(Message, Name)   \
    static bool Name(Packet& packet);    \
    ROUTE_REGISTER(Message, Name, Name); \
    static bool Name(Packet& packet)
