#pragma once

#include <string>
#include <vector>

#include "gameBase/HotFix.h"

namespace support {

/// A hot-fix bridge without a module. It records the calls that the game makes.
class RecordingHotFix final : public zevrin::Tracked, public tyrsk::HotFix::IHotFixImpl {
public:
    /// A call of a main method is recorded as "OnPetAdded(7)", and any other call as "Type.Method(7)".
    std::vector<std::string> calls;
    /// A call of the method with this name throws an exception.
    std::string brokenMethod;

    void LoadHotFixAssembly() override {}
    zevrin::Any InvokeMethodWith(std::string_view type, std::string_view methodName, const zevrin::Any& instance,
                                 std::span<const zevrin::Any> args) override;
    zevrin::Any InvokeMainMethodWith(std::string_view methodName, std::span<const zevrin::Any> args) override;
    zevrin::Any GetMainMethodWithoutParam(std::string_view methodName) override { return methodName; }
    void InvokeMainMethodWithoutParam(const zevrin::Any& method) override { InvokeMainMethod(method.ToString()); }
    void AddDispatchPacket(uint32_t) override {}
};

}  // namespace support
