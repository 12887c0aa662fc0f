#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Client: presents the account's safety code.
struct NET_SIC_safe_code {
    int32_t dwSafeCode{};
};

/// Server: whether the safety code was right.
struct NET_SIS_safe_code {
    int32_t dw_error_code{};
};

/// Client: asks for a verification code to be sent to a phone.
struct NET_C2S_VerifyPhone {
    int64_t n64Number{};
};

/// Client: presents the code that the phone received.
struct NET_C2S_VerifyPhoneKey {
    int32_t nKey{};
};

/// Server: answers either step of binding a phone.
struct NET_S2C_VerifyPhoneResult {
    int32_t nError{};    // 0 done, 22 code sent, others are errors
    int64_t n64Phone{};  // the bound number, 0 for none
};

}  // namespace tyrsk
