#pragma once

#include <memory>

#include "gameCore/login/sdk/ISDKImpl.h"

namespace tyrsk {

/// Holds the one bridge to the platform SDK.
class SDKImpl {
public:
    SDKImpl() = delete;

    /// Throws before InitInstance.
    static ISDKImpl& Instance();
    /// Keeps the first bridge that it is given, and makes sure that the SDKCallBack exists.
    static void InitInstance(std::unique_ptr<ISDKImpl> bridge);
    /// The bridge of the running platform. Throws on a phone whose host activity cannot be had.
    static std::unique_ptr<ISDKImpl> CreateForPlatform();
};

}  // namespace tyrsk
