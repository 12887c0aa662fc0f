#include "gameCore/login/sdk/SDKImpl.h"

#include "Zevrin.CoreModule/Errors.h"
#include "engine/system/Device.h"
#include "engine/system/Platform.h"
#include "gameCore/login/sdk/SDKCallBack.h"
#include "gameCore/login/sdk/SDKForAndroid.h"
#include "gameCore/login/sdk/SDKForDefault.h"
#include "gameCore/login/sdk/SDKForWindows.h"

namespace tyrsk {

namespace {

struct BridgeHolder : Singleton<BridgeHolder> {
    std::unique_ptr<ISDKImpl> bridge;
};

}  // namespace

std::string ISDKImpl::GetUDID() {
    return Device::Instance().uniqueIdentifier;
}

ISDKImpl& SDKImpl::Instance() {
    const auto& bridge = BridgeHolder::Instance().bridge;
    if (!bridge) throw InvalidOperationError("The platform SDK has not been set up");
    return *bridge;
}

void SDKImpl::InitInstance(std::unique_ptr<ISDKImpl> bridge) {
    auto& held = BridgeHolder::Instance().bridge;
    if (!held) held = std::move(bridge);
    SDKCallBack::Instance();
}

std::unique_ptr<ISDKImpl> SDKImpl::CreateForPlatform() {
    if (Platform::IsWindows()) return std::make_unique<SDKForWindows>();
    if (Platform::IsAndroid()) return std::make_unique<SDKForAndroid>();
    return std::make_unique<SDKForDefault>();
}

}  // namespace tyrsk
