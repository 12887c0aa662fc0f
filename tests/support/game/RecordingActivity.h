#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/system/Device.h"

namespace support {

/// Replaces a phone's host activity and records the calls to it.
class RecordingActivity : public engine::HostActivity {
public:
    /// Makes the current client an Android client with a new RecordingActivity. Call it before the SDK bridge is
    /// created.
    static std::shared_ptr<RecordingActivity> Install();

    engine::HostValue Call(std::string_view method, const std::vector<engine::HostValue>& arguments) override;

    /// Returns how often the method was called.
    int Count(std::string_view method) const;

    /// The calls in the form `pay("gems", 600L)`: texts have quotes, and 64-bit numbers have an L.
    std::vector<std::string> calls;
    /// The return values by method. All other methods return nothing.
    std::map<std::string, engine::HostValue, std::less<>> answers;
    /// The methods that throw an exception.
    std::set<std::string, std::less<>> failing;
};

}  // namespace support
