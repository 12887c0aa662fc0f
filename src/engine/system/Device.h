#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "Zevrin.CoreModule/System.h"

namespace engine {

/// An argument or a result of a host method. `monostate` means no value.
using HostValue = std::variant<std::monostate, bool, int32_t, int64_t, std::string>;

/// The activity of a phone application. Its methods are called by name.
class HostActivity {
public:
    virtual ~HostActivity() = default;
    /// Throws when there is no such method, or when it fails.
    virtual HostValue Call(std::string_view method, const std::vector<HostValue>& arguments) = 0;
};

/// Identifies the device and the application. The members have this machine's values until a test sets others.
class Device : public zevrin::Singleton<Device> {
public:
    Device();

    /// See zevrin::System::ProgramPath.
    static std::string ProgramPath() { return zevrin::System::ProgramPath(); }

    /// Identifies this machine. It is a hash that depends on the application, so other applications cannot recognise
    /// the machine by it.
    std::string uniqueIdentifier;
    std::string applicationIdentifier = "com.zevrin.tyrsk";
    std::string productName = "tyrsk";
    /// Set by the start-up code of a phone; null on a desktop.
    std::shared_ptr<HostActivity> currentActivity;
    /// Starts a program and does not wait for it. Throws IOError when the program cannot start. Empty unless the
    /// application sets it to LaunchProgram.
    std::function<void(const std::string& path)> launcher;

private:
    /// A text that this machine keeps, and no other machine has.
    static std::string MachineIdentity();
};

/// For Device::launcher.
void LaunchProgram(const std::string& path);

}  // namespace engine
