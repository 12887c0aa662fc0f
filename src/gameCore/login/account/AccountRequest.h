#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Lifetime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The names under which the CredentialStore keeps the account that logged in last.
inline constexpr char kUsernameCredential[] = "username";
inline constexpr char kPasswordCredential[] = "password";

using AccountBodyMaker = std::function<std::vector<uint8_t>(int64_t timeFactor, const std::string& configChecksum)>;

/// One exchange with the account server, behind the waiting indicator. `makeBody` is called at once. Whatever goes
/// wrong on the way is shown in a message box; `onReply` gets only a readable reply, and is dropped with `owner`.
/// `Reply` is LoginResponse or ResultResponse.
template <class Reply>
void SendAccountRequest(const Tracked* owner, const std::string& waitKey, const AccountBodyMaker& makeBody,
                        std::function<void(Reply, int64_t timeFactor)> onReply);

}  // namespace tyrsk
