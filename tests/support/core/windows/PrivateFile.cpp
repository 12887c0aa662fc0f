#include "support/core/PrivateFile.h"

#include <aclapi.h>
#include <windows.h>

#include "Zevrin.CoreModule/Paths.h"

namespace support {

bool IsPrivate(const std::string& path) {
    PSID owner = nullptr;
    PACL rules = nullptr;
    PSECURITY_DESCRIPTOR descriptor = nullptr;
    GetNamedSecurityInfoW(zevrin::Paths::ToNative(path).c_str(), SE_FILE_OBJECT,
                          OWNER_SECURITY_INFORMATION | DACL_SECURITY_INFORMATION, &owner, nullptr, &rules, nullptr,
                          &descriptor);
    bool isPrivate = rules != nullptr;  // without rules, everyone has access
    for (DWORD i = 0; isPrivate && i < rules->AceCount; ++i) {
        ACCESS_ALLOWED_ACE* rule = nullptr;
        GetAce(rules, i, reinterpret_cast<void**>(&rule));
        const PSID user = &rule->SidStart;
        isPrivate = EqualSid(user, owner) || IsWellKnownSid(user, WinLocalSystemSid) ||
                    IsWellKnownSid(user, WinBuiltinAdministratorsSid);
    }
    LocalFree(descriptor);
    return isPrivate;
}

}  // namespace support
