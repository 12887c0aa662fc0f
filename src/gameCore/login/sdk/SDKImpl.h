#pragma once

#include <memory>

#include "gameCore/login/sdk/ISDKImpl.h"

namespace tyrsk {

/// Holds the only bridge to the platform SDK.
class SDKImpl {
public:
    SDKImpl() = delete;

    /// Throws before InitInstance.
    static ISDKImpl& Instance();
    /// Keeps the bridge of the first call, and ignores later ones. Also creates the SDKCallBack.
    static void InitInstance(std::unique_ptr<ISDKImpl> bridge);
    /// Creates the bridge for the current platform. Throws on Android when there is no host activity.
    static std::unique_ptr<ISDKImpl> CreateForPlatform();
};

}  // namespace tyrsk
