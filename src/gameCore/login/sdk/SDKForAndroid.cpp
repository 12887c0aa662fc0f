#include "gameCore/login/sdk/SDKForAndroid.h"

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {

namespace {
constexpr int32_t kFallbackChannelId = 1;
}

SDKForAndroid::SDKForAndroid() : jo(Device::Instance().currentActivity) {
    if (!jo) throw InvalidOperationError("The application has no current activity");
}

HostValue SDKForAndroid::SDKCall(std::string_view method, const std::vector<HostValue>& arguments) {
    try {
        return jo->Call(method, arguments);
    } catch (const std::exception& error) {
        Logger::Error("{0}: {1}", method, error.what());
        return {};
    }
}

template <class T>
std::optional<T> SDKForAndroid::Ask(std::string_view method) {
    const HostValue answer = SDKCall(method);
    if (const T* value = std::get_if<T>(&answer)) return *value;
    return std::nullopt;
}

int32_t SDKForAndroid::GetChannelId() {
    if (channelId == 0) channelId = Ask<int32_t>("getChannelId").value_or(0);
    if (channelId == 0) channelId = kFallbackChannelId;
    return channelId;
}

std::string SDKForAndroid::GetChannelName() {
    if (!channelName) channelName = Ask<std::string>("getChannelName").value_or("");
    return *channelName;
}

int32_t SDKForAndroid::GetAppId() {
    return Ask<int32_t>("getAppId").value_or(0);
}

bool SDKForAndroid::IsUseSDKLogin() {
    if (!isUseSDKLogin) isUseSDKLogin = Ask<int32_t>("isUseSDKLogin").value_or(0);
    return isUseSDKLogin == 1;
}

void SDKForAndroid::OnGameUpdateFinished() {
    SDKCall("onGameUpdateFinished");
}

void SDKForAndroid::DoLogin() {
    SDKCall("doLogin");
}

void SDKForAndroid::DoLogout() {
    SDKCall("doLogout");
}

void SDKForAndroid::Pay(const std::string& productId, const std::string& goodsName, int64_t goodsPrice,
                        const std::string& orderId, const std::string& userId, const std::string& attach) {
    Tip::Show(StringConfig::GetValue("E_Client_14"));
    SDKCall("pay", {productId, goodsName, goodsPrice, orderId, userId, attach});
}

void SDKForAndroid::ReportBI(const std::string& name, const std::string& jsonData) {
    SDKCall("reportBI", {name, jsonData});
}

void SDKForAndroid::ReportCreateRole(int64_t roleCreateTime, int32_t roleId, int32_t roleLevel,
                                     const std::string& roleName, int32_t serverId, const std::string& serverName) {
    SDKCall("reportCreateRole", {roleCreateTime, roleId, roleLevel, roleName, serverId, serverName});
}

void SDKForAndroid::ReportEnterGame(int64_t roleCreateTime, int32_t roleId, int32_t roleLevel,
                                    const std::string& roleName, int32_t serverId, const std::string& serverName) {
    SDKCall("reportEnterGame", {roleCreateTime, roleId, roleLevel, roleName, serverId, serverName});
}

void SDKForAndroid::ReportRoleLevelUp(int32_t roleLevel) {
    SDKCall("reportRoleLevelup", {roleLevel});
}

void SDKForAndroid::ShowCustomerService(bool bShow) {
    SDKCall("showCustomerServiceSystem", {bShow});
}

std::optional<std::string> SDKForAndroid::GetEngineCodeUpdateFilePath(const std::string&) {
    if (!engineCodeUpdateSavePath) engineCodeUpdateSavePath = Ask<std::string>("getEngineCodeUpdateFilePath");
    return engineCodeUpdateSavePath;
}

void SDKForAndroid::RestartApp() {
    SDKCall("restartApp");
}

}  // namespace tyrsk
