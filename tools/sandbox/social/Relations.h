#pragma once

#include "sandbox/world/Role.h"

namespace sandbox {

/// The codes of "E_Social"
enum SocialError : int32_t {
    kRoleOffline = 1,
    kAlreadyListed,
    kListFull,
    kDeclined,
    kAlreadyMarried,
    kNoSuchRelation,
    kOneself,
    kNeedsTeamOfTwo,
    kUnfitMatch,
    kNoProposal,
};

/// Puts the other on the role's friend list, however long that is, and off its black list. Tells the client.
void Befriend(Role& role, Role& other);

}  // namespace sandbox
