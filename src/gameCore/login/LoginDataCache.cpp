#include "gameCore/login/LoginDataCache.h"

#include "Zevrin.CoreModule/Errors.h"
#include "engine/system/Device.h"
#include "engine/system/Platform.h"
#include "gameConfigs/AppConfig.h"
#include "gameCore/login/sdk/SDKImpl.h"
#include "gameProtocal/tyrsk/RoleList.h"

namespace tyrsk {

namespace {

/// The platform's number in messages.
int32_t PlatformCode() {
    constexpr int32_t kWindows = 2, kIOS = 8, kAndroid = 11;
    if (Platform::IsAndroid()) return kAndroid;
    return Platform::IsIOS() ? kIOS : kWindows;
}

}  // namespace

void LoginDataCache::SetLoginedData(LoginResponse data) {
    if (!loginedData || loginedData->userId != data.userId) ClearLoginedData();
    loginedData = std::move(data);
}

void LoginDataCache::ClearLoginedData() {
    loginedData.reset();
    sdk_proof_result.reset();
    proof_result.reset();
    SetEnterServInfo({}, 0);
    SetPlayerSimRoleData(nullptr);
}

void LoginDataCache::SetEnterServInfo(std::string servName, int32_t serverId) {
    enterServName = std::move(servName);
    enterServId = serverId;
}

void LoginDataCache::SetPlayerSimRoleData(const tagSimRole* role) {
    playerSimRoleData = role ? std::make_shared<tagSimRole>(*role) : nullptr;
    playerRoleId = playerSimRoleData ? playerSimRoleData->dw_role_id : 0;
    playerRoleName = playerSimRoleData ? playerSimRoleData->szRoleName.Text() : "";
}

NET_SIC_join_game LoginDataCache::MakeJoinRequest() const {
    if (!proof_result) throw InvalidOperationError("The gate has not accepted an account");
    ISDKImpl& sdk = SDKImpl::Instance();
    return {.dw_account_id = proof_result->dw_account_id,
            .n_ThirdType = sdk.GetChannelId(),
            .dwVerifyCode = proof_result->dwVerifyCode,
            .deviceId = Device::Instance().uniqueIdentifier,
            .appVersion = GameVersion::engineVersion,
            .szChannelType = sdk.GetChannelName(),
            .nOSType = PlatformCode()};
}

}  // namespace tyrsk
