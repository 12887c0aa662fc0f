#pragma once

#include "sandbox/world/Role.h"

namespace sandbox {

/// Error codes: the client shows the text "E_Social_<code>".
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

/// Adds `other` to the role's friends, even if this list is full, and removes it from the blocked roles. Notifies the
/// client.
void Befriend(Role& role, Role& other);

}  // namespace sandbox
