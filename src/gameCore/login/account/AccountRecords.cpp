#include "gameCore/login/account/AccountRecords.h"

#include "Zevrin.CoreModule/DataCore/Json.h"
#include "Zevrin.CoreModule/DataCore/Reflect.h"

namespace tyrsk {

/// The part of a LoginResponse that comes as JSON.
struct LoginReply {
    std::string error;
    std::string userId;
    std::string token;
    std::string verificationCode;
};

LoginResponse LoginResponse::FromJson(std::string_view json) {
    const auto reply = JsonHelper::Parse<LoginReply>(json);
    return {reply.error, reply.userId, reply.token, reply.verificationCode, {}};
}

ResultResponse ResultResponse::FromJson(std::string_view json) {
    return JsonHelper::Parse<ResultResponse>(json);
}

}  // namespace tyrsk

REFLECT(tyrsk::RegisterData);
REFLECT(tyrsk::LogoutData);
