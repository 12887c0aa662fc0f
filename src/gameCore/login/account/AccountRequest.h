#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Lifetime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The keys in the CredentialStore for the account that logged in last.
inline constexpr char kUsernameCredential[] = "username";
inline constexpr char kPasswordCredential[] = "password";

using AccountBodyMaker = std::function<std::vector<uint8_t>(int64_t timeFactor, const std::string& configChecksum)>;

/// Sends one request to the account server, and shows the waiting indicator until the request ends. Calls `makeBody` at
/// once. Shows a failure in a message box. Calls `onReply` only for a readable reply, and only while `owner` exists.
/// `Reply` is LoginResponse or ResultResponse.
template <class Reply>
void SendAccountRequest(const Tracked* owner, const std::string& waitKey, const AccountBodyMaker& makeBody,
                        std::function<void(Reply, int64_t timeFactor)> onReply);

}  // namespace tyrsk
