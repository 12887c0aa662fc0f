#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Client: sends the account's safety code.
struct NET_SIC_safe_code {
    int32_t dwSafeCode{};
};

/// Server: whether the safety code was correct.
struct NET_SIS_safe_code {
    int32_t dw_error_code{};
};

/// Client: requests a text message with a verification code for a phone number.
struct NET_C2S_VerifyPhone {
    int64_t n64Number{};
};

/// Client: sends the verification code that the phone received.
struct NET_C2S_VerifyPhoneKey {
    int32_t nKey{};
};

/// Server: the reply to NET_C2S_VerifyPhone and to NET_C2S_VerifyPhoneKey.
struct NET_S2C_VerifyPhoneResult {
    int32_t nError{};    // 0 phone linked, 22 code sent, other values are errors
    int64_t n64Phone{};  // the linked number, 0 for none
};

}  // namespace tyrsk
