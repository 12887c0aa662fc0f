// Binds a phone number to a role. The sandbox sends no text message, so it accepts every code of up to six digits.

#include "gameProtocal/tyrsk/Account.h"
#include "sandbox/Rules.h"
#include "sandbox/world/Role.h"

namespace sandbox {
namespace {

// Error codes: the client shows the text "E_Verify_<code>". kCodeSent is not an error.
constexpr int32_t kWrongCode = 3;
constexpr int32_t kNoNumber = 6;
constexpr int32_t kCodeSent = 22;

constexpr int32_t kHighestCode = 999'999;

struct PhoneToVerify {
    int64_t number = 0;
};

}  // namespace

ANSWER(NET_C2S_VerifyPhone) {
    session.State<PhoneToVerify>().number = request.n64Number;
    session.Send(NET_S2C_VerifyPhoneResult{.nError = kCodeSent});
}

ANSWER(NET_C2S_VerifyPhoneKey) {
    Role* leader = RoleOf(session);
    const int64_t number = session.State<PhoneToVerify>().number;
    if (!leader || number == 0) return session.Send(NET_S2C_VerifyPhoneResult{.nError = kNoNumber});
    if (request.nKey < 0 || request.nKey > kHighestCode) {
        return session.Send(NET_S2C_VerifyPhoneResult{.nError = kWrongCode});
    }
    leader->phone = number;
    session.Send(NET_S2C_VerifyPhoneResult{.n64Phone = number});
}

}  // namespace sandbox
