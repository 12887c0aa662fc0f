#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"

namespace engine {

/// An argument or a result of a host method; `monostate` is no value.
using HostValue = std::variant<std::monostate, bool, int32_t, int64_t, std::string>;

/// The activity of a phone application, whose methods are called by name.
class HostActivity {
public:
    virtual ~HostActivity() = default;
    /// Throws when there is no such method, or it fails.
    virtual HostValue Call(std::string_view method, const std::vector<HostValue>& arguments) = 0;
};

/// Who the device and the application are. The members hold this machine's values until a test sets others.
class Device : public zevrin::Singleton<Device> {
public:
    Device();

    /// The path from which the program was started; a newer one may be there by now. Throws IOError when the system
    /// does not tell.
    static std::string ProgramPath();

    /// Stable for this machine, and of no use for recognising it outside this application.
    std::string uniqueIdentifier;
    std::string applicationIdentifier = "com.zevrin.tyrsk";
    std::string productName = "tyrsk";
    /// Installed by a phone's start-up; null on a desktop.
    std::shared_ptr<HostActivity> currentActivity;
    /// Starts a program and does not wait for it. Empty unless whoever has a desktop installs LaunchProgram.
    std::function<void(const std::string& path)> launcher;
};

/// For Device::launcher. A failure is a warning.
void LaunchProgram(const std::string& path);

}  // namespace engine
