#pragma once

// The records that the client and the account server exchange. The field names are the JSON keys.

#include <cstdint>
#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Any.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

struct RegisterData {
    std::string username;
    std::string password;
    std::string phone;
    std::string identity;  // the password, typed a second time
};

struct LogoutData {
    std::string username;
    std::string password;
    std::string phone;
    std::string email;
    int32_t verifyCode = 0;
};

/// The account server also accepts this request, but the client does not send it.
using PasswordChangedData = LogoutData;

/// The result of the account step: the reply to a login or a registration, or the data from the platform SDK.
struct LoginResponse {
    /// Throws FormatError unless the text is a JSON object.
    static LoginResponse FromJson(std::string_view json);

    std::string error;  // empty for success
    std::string userId;
    std::string token;
    std::string verificationCode;
    Any thirdData;  // never read from JSON
};

/// The reply to a logout.
struct ResultResponse {
    /// Throws FormatError unless the text is a JSON object.
    static ResultResponse FromJson(std::string_view json);

    int32_t errorCode = 0;
    std::string info;
};

}  // namespace tyrsk
