#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "Zevrin.CoreModule/Runtime.h"
#include "gameCore/login/account/AccountRecords.h"
#include "gameProtocal/tyrsk/Login.h"

namespace tyrsk {

struct tagSimRole;

/// The account that is logged in, the gate's replies about it, and the chosen server and role. Pointers are null for
/// data that has not arrived.
class LoginDataCache : public Singleton<LoginDataCache> {
public:
    bool HadNoLoginedData() const { return !loginedData; }
    const LoginResponse* GetLoginedData() const { return loginedData ? &*loginedData : nullptr; }
    /// When the account changes, the next two functions also clear the gate's replies, the server and the role.
    void SetLoginedData(LoginResponse data);
    void ClearLoginedData();

    template <class T>
    const T* GetThirdLoginedData() const {
        return loginedData ? loginedData->thirdData.TryAs<T>() : nullptr;
    }

    void SetSDKProofResult(const NET_C2L_proof_sdk_ticketid_result& result) { sdk_proof_result = result; }
    const NET_C2L_proof_sdk_ticketid_result* GetSDKProofResult() const {
        return sdk_proof_result ? &*sdk_proof_result : nullptr;
    }
    void SetProofResult(const NET_L2C_proof_result& result) { proof_result = result; }
    const NET_L2C_proof_result* GetProofResult() const { return proof_result ? &*proof_result : nullptr; }

    void SetEnterServInfo(std::string servName, int32_t serverId);
    int32_t GetEnterServId() const { return enterServId; }
    const std::string& GetEnterServName() const { return enterServName; }

    const tagSimRole* PlayerSimRoleData() const { return playerSimRoleData.get(); }
    /// Copies the record, and its id and name. Null clears all three.
    void SetPlayerSimRoleData(const tagSimRole* role);

    /// Creates the first message on a game connection. Throws InvalidOperationError unless the gate has accepted the
    /// account.
    NET_SIC_join_game MakeJoinRequest() const;

    std::string playerRoleName;
    int32_t playerRoleId = 0;

private:
    std::optional<LoginResponse> loginedData;
    std::optional<NET_C2L_proof_sdk_ticketid_result> sdk_proof_result;
    std::optional<NET_L2C_proof_result> proof_result;
    std::string enterServName;
    int32_t enterServId = 0;
    std::shared_ptr<const tagSimRole> playerSimRoleData;
};

}  // namespace tyrsk
